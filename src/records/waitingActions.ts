import { t } from '#/core/i18n';
import { type Id, isLocalId } from '#/core/ids';
import { logError } from '#/core/log';
import { reopenForm } from '#/offline/forms';
import { checkCacheFormInfo } from '#/offline/forms/refusal';
import { unheardNote } from '#/offline/forms/unheardNote';
import { unsentAbout } from '#/offline/forms/waitingForm';
import { projectQueues } from '#/offline/projectQueues';
import { reasonOf, tellFailure } from '#/transport/tellFailure';
import { type RecordAction, removal } from '#/widgets/buttons/recordActions';

/**
 * What can be done with a record while something that was handed in for it waits on the device: it is corrected where it
 * was written, or given up. Nothing where none waits. `onGone` hears when the record itself went with it.
 */
export const waitingActions = (dataType: string, id: Id, onGone?: () => void): RecordAction[] | undefined => {
  if (!checkCacheFormInfo(id, dataType)) return undefined;
  const form = unsentAbout(id, dataType);
  if (!form) return [];
  const remove = async () => {
    try {
      await projectQueues().formDataTask.deleteTask(form);
    } catch (error) {
      logError('a form that waits', error);
      tellFailure(reasonOf(error, t('删除失败')));
      return;
    }
    if (isLocalId(id)) onGone?.();
  };
  const actions = [removal(() => void remove(), form.content || form.title, unheardNote([form]))];
  return form.page ? [...actions, { text: t('修改'), tone: 'second', onPress: () => reopenForm(form) }] : actions;
};
