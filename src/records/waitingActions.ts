import { t } from '#/core/i18n';
import { type Id, isLocalId } from '#/core/ids';
import { logError } from '#/core/log';
import { type FormTask, projectQueues } from '#/offline/projectQueues';
import { reopenForm } from '#/offline/waitingForms';
import { checkCacheFormInfo } from '#/offline/waitingForms/checkCacheFormInfo';
import { findUnsentForm } from '#/offline/waitingForms/findUnsentForm';
import { unansweredNote } from '#/offline/waitingForms/unansweredNote';
import { reasonOf, showFailure } from '#/transport/showFailure';
import { deleteAction, type RecordAction } from '#/widgets/buttons/recordActions';

/** Discards a queued change. The record itself stays, so the texts say "undo" instead of "delete". */
const discardAction = ({ method, content, title }: FormTask, note: string, onPress: () => void): RecordAction => {
  const isDeletion = method.toUpperCase() === 'DELETE';
  return {
    text: isDeletion ? t('撤销删除') : t('撤销'),
    question: {
      title: isDeletion ? t('是否撤销删除？') : t('是否撤销待同步的内容？'),
      text: [content || title, isDeletion ? t('撤销后单据保留') : t('单据保留，只删除待同步的内容'), note]
        .filter(Boolean)
        .join('\n'),
      confirm: t('撤销'),
    },
    onPress,
  };
};

/**
 * The actions for a record that has a queued change: correcting or discarding that change. Returns undefined if nothing
 * is queued. `onGone` is called if the record existed only on the device and was discarded with it.
 */
export const waitingActions = (dataType: string, id: Id, onGone?: () => void): RecordAction[] | undefined => {
  if (!checkCacheFormInfo(id, dataType)) return undefined;
  const form = findUnsentForm(id, dataType);
  if (!form) return [];
  const remove = async () => {
    try {
      await projectQueues().formDataTask.deleteTask(form);
    } catch (error) {
      logError('a form that waits', error);
      showFailure(reasonOf(error, t('删除失败')));
      return;
    }
    if (isLocalId(id)) onGone?.();
  };
  const note = unansweredNote([form]);
  const actions = isLocalId(id)
    ? [deleteAction(() => void remove(), form.content || form.title, note)]
    : [discardAction(form, note, () => void remove())];
  return form.page ? [...actions, { text: t('修改'), tone: 'second', onPress: () => reopenForm(form) }] : actions;
};
