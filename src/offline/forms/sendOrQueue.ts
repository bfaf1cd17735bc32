import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { worksOffline } from '#/transport/network/connection';
import { isUnanswered } from '#/transport/RequestError';
import { mayHaveArrived } from '#/transport/tries';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { mayWorkOffline } from '../mode';
import { isSent, projectQueues } from '../projectQueues';
import { type OfflineForm, saveCacheForm } from './saveForm';

type Queued = Awaited<ReturnType<typeof saveCacheForm>> & { isQueued: true };

/** The page that sends the form holds back touches meanwhile. */
const wantsToWait = ({ body }: OfflineForm): Promise<boolean> => {
  Toast.hide();
  return new Promise((answer) =>
    ActionModal.alertConfirmNormal(
      t('暂无网络，是否存入待同步单据？'),
      body ? t('内容和照片保存在本机，有网络后自动提交') : t('有网络后自动删除'),
      { text: t('取消'), onPress: () => answer(false) },
      { text: t('存入'), onPress: () => answer(true) },
    ),
  );
};

/**
 * Sends a change, or keeps it on the device: always while its project works offline, else if the user wants it so when
 * the server does not answer. One that has waited here before, and was opened again, waits with its present words until
 * the server has it, which knows it by its key.
 */
export const sendOrQueue = async <Reply>(form: OfflineForm, send: () => Promise<Reply>): Promise<Reply | Queued> => {
  // The user may stand in another project when the answer comes, or does not come.
  const queues = projectQueues();
  const queue = async (wasTried = true): Promise<Queued> => {
    const isUnanswered = wasTried && (!form.body || mayHaveArrived(form.submitKey));
    const reply = await saveCacheForm({ ...form, isUnanswered }, queues);
    return { ...reply, isQueued: true };
  };
  if (worksOffline()) return queue(false);
  const { formDataTask } = queues;
  const known = form.submitKey ? formDataTask.findTask(form.submitKey) : null;
  const waits = known !== null && !isSent(known);
  if (waits) await queue();
  /** The form that waits is another item by now, or sent by the queue. */
  const end = async (error?: unknown, answer?: unknown) => {
    const item = waits ? formDataTask.findTask(known.id) : null;
    if (!item || isSent(item)) return;
    item.retData = answer;
    await formDataTask.endTask(item, error);
  };
  /** What is only saved needs no decision; the browser edition keeps nothing that nobody would send. */
  const mayWait = async () => (form.isDraft ? !isWebClient() : mayWorkOffline() && (await wantsToWait(form)));
  try {
    const reply = await send();
    await end(undefined, Object(reply).data);
    return reply;
  } catch (error) {
    if (!isUnanswered(error)) await end(error);
    // Without a login there is nobody to ask.
    else if (storage.isLogin() && (waits || (await mayWait()))) return queue();
    throw error;
  }
};
