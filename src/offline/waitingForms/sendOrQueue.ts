import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { presentUser } from '#/services/tenant/place';
import { worksOffline } from '#/transport/network/connection';
import { isUnanswered, serverMessage } from '#/transport/RequestError';
import { mayHaveArrived } from '#/transport/tries';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { isSent, projectQueues } from '../projectQueues';
import { mayWorkOffline } from '../projectState';
import { type OfflineForm, saveCacheForm } from './saveForm';

type Queued = Awaited<ReturnType<typeof saveCacheForm>> & { isQueued: true };

/** The forms that wait for the user's answer. A dialog replaces the last one, so its answer is valid for all of them. */
const asking = new Set<(isWanted: boolean) => void>();

/** The page that sends the form blocks touches meanwhile, so this ends first. */
const askToQueue = ({ body }: OfflineForm): Promise<boolean> => {
  Toast.hide();
  const login = storage.getLoginToken();
  return new Promise((answer) => {
    // A logout closes the dialog, and after the next login the user may be asked about another form.
    asking.add((isWanted) => storage.getLoginToken() === login && answer(isWanted));
    // The last dialog may be closing. Its answer is not valid for this form.
    const asked = [...asking];
    const answerAll = (isWanted: boolean) => () => {
      for (const one of asked) if (asking.delete(one)) one(isWanted);
    };
    ActionModal.alertConfirmNormal(
      t('暂无网络，是否存入待同步单据？'),
      body ? t('内容和照片保存在本机，有网络后自动提交') : t('有网络后自动删除'),
      { text: t('取消'), onPress: answerAll(false) },
      { text: t('存入'), onPress: answerAll(true) },
    );
  });
};

/**
 * Sends a change, or queues it on the device. In offline mode it is always queued. Otherwise it is queued if the server
 * does not answer and the user wants that. A form that was opened again from the queue waits there with its new content
 * until the server has stored it. The server recognises it by its key.
 */
export const sendOrQueue = async <Reply>(form: OfflineForm, send: () => Promise<Reply>): Promise<Reply | Queued> => {
  // The user may be in another project when the reply comes, or fails to come.
  const queues = projectQueues();
  const user = presentUser();
  const mayBeThere = () => !form.body || mayHaveArrived(form.submitKey);
  const queue = async (isUnanswered = mayBeThere()): Promise<Queued> => {
    const reply = await saveCacheForm({ ...form, isUnanswered }, queues);
    return { ...reply, isQueued: true };
  };
  if (worksOffline()) return queue(false);
  const { formDataTask } = queues;
  const known = form.submitKey ? formDataTask.findTask(form.submitKey) : null;
  const waits = known !== null && !isSent(known);
  const wasUnanswered = known?.isUnanswered;
  if (waits) {
    // The client may end before the server replies.
    const queued = await queue(true);
    // Another user may have logged in while the device stored the form. The queue then sends it later.
    user.check();
    // The queue may have started the form while its page was opening. It sends the new version next, because the older
    // one could otherwise reach the server last.
    if (formDataTask.isRunningTask(known)) {
      await formDataTask.startTask(known);
      return queued;
    }
  }
  /** By now, the waiting form may be another item, or sent by the queue. */
  const waitingItem = () => (waits ? formDataTask.findTask(known.id) : null);
  const end = async (error?: unknown, answer?: unknown) => {
    const item = waitingItem();
    if (!item || isSent(item)) return;
    item.retData = answer;
    await formDataTask.endTask(item, error);
  };
  /** A draft needs no decision. The web edition queues no drafts, because nothing would send them. */
  const mayWait = async () => {
    if (form.isDraft) return !isWebClient();
    return mayWorkOffline() && (form.isAgreed || (await askToQueue(form)));
  };
  try {
    const reply = await send();
    await end(undefined, Object(reply).data);
    return reply;
  } catch (error) {
    const item = waitingItem();
    // The server may have refused the form, or it was not sent at all.
    if (item) item.isUnanswered = !serverMessage(error, '') && (wasUnanswered || mayBeThere());
    if (!isUnanswered(error)) await end(error);
    // After a logout, there is no user to ask, or another one.
    else if (user.isPresent() && (waits || (await mayWait()))) return queue();
    throw error;
  }
};
