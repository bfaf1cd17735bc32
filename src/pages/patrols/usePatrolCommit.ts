import { useDispatch } from 'react-redux';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import type { AppDispatch } from '#/core/state';
import type { MediaFile } from '#/media/files/mediaFile';
import { sendFiles } from '#/media/files/sendFiles';
import { showSubmitted } from '#/records/form/showSubmitted';
import type { Written } from '#/services/bills/slots';
import { writeBill } from '#/services/bills/write';
import { moduleDataChanged } from '#/services/moduleData';
import { PATROL } from '#/services/patrols';
import { reasonOf, showFailure } from '#/transport/showFailure';
import { Toast } from '#/widgets/overlay/Toast';

interface Commit {
  path: string;
  body: { files?: readonly MediaFile[]; [field: string]: unknown };
  /** The idempotency key, which is the same for every retry. */
  submitKey: string;
  /** The title of the request while it waits for a network. */
  title: string;
  /** The record that the form changes. Undefined for a new one. */
  formId?: Id;
  /** The user has already agreed to queue another form of the same action. */
  isAgreed?: boolean;
  /** Shown once the server has accepted the form. */
  done?: string;
}

/**
 * Sends a patrol form, or queues it if there is no network, and updates all lists. Returns nothing if it
 * was not accepted. The user has then been told the reason, which follows the text in `failure`.
 */
export function usePatrolCommit(failure = '') {
  const dispatch = useDispatch<AppDispatch>();
  return async ({ path, body, submitKey, title, formId, isAgreed, done }: Commit): Promise<Written | undefined> => {
    Toast.loading(t('正在执行'), 0, undefined, true);
    let reply: Written;
    try {
      const files = await sendFiles(body.files);
      reply = await writeBill(path, {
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
          isAgreed,
        },
      });
      showSubmitted(reply, done);
    } catch (error) {
      logError('patrol', error);
      Toast.hide();
      const reason = reasonOf(error, (error as Error).message || t('操作失败！'));
      // Without a reason from the server, the text would only repeat what `failure` says.
      showFailure(reason === t('提交失败') ? reason : `${failure}${reason}`);
      // Another user may have changed the record, or the server's reply was lost.
      dispatch(moduleDataChanged());
      return undefined;
    }
    dispatch(moduleDataChanged());
    return reply;
  };
}
