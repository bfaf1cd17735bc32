import { useDispatch } from 'react-redux';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import type { AppDispatch } from '#/core/state';
import type { MediaFile } from '#/media/files/mediaFile';
import { sendFiles } from '#/media/files/sendFiles';
import { tellSubmitted } from '#/records/form/tellSubmitted';
import { writeBill } from '#/services/bills/write';
import { moduleDataChanged } from '#/services/moduleData';
import { PATROL } from '#/services/patrols';
import { serverMessage } from '#/transport/request';
import { tellFailure } from '#/transport/tellFailure';
import { Toast } from '#/widgets/overlay/Toast';

interface Commit {
  path: string;
  body: { files?: readonly MediaFile[]; [field: string]: unknown };
  /** The same for every try. */
  submitKey: string;
  /** What it is called while it waits for a network. */
  title: string;
  /** The record that it changes; none for a new one. */
  formId?: Id;
  /** Said once the server has it. */
  done?: string;
}

/**
 * Sends a form of a patrol, so that all lists hear of it, or lets it wait for a network. Returns whether it was taken;
 * else the user has been told why, after the words for a `failure`.
 */
export function usePatrolCommit(failure = '') {
  const dispatch = useDispatch<AppDispatch>();
  return async ({ path, body, submitKey, title, formId, done }: Commit): Promise<boolean> => {
    Toast.loading(t('正在执行'), 0, undefined, true);
    try {
      const files = await sendFiles(body.files);
      const reply = await writeBill(path, {
        method: 'POST',
        body: { ...body, files },
        submitKey,
        proof: formId === undefined ? 'id' : undefined,
        waiting: {
          formId,
          dataType: PATROL,
          taskName: title,
          title,
          content: String(body.description ?? ''),
        },
      });
      tellSubmitted(reply, done);
    } catch (error) {
      logError('patrol', error);
      Toast.hide();
      const reason = serverMessage(error, (error as Error).message || t('操作失败！'));
      // An answer that gives no reason says no more than what stands before it.
      tellFailure(reason === t('提交失败') ? reason : `${failure}${reason}`);
      // Somebody else may have been faster, or the server's answer has been lost.
      dispatch(moduleDataChanged());
      return false;
    }
    dispatch(moduleDataChanged());
    return true;
  };
}
