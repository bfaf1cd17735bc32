import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { isUndecided } from '#/transport/RequestError';
import { reasonOf, showFailure } from '#/transport/showFailure';
import { Toast } from '#/widgets/overlay/Toast';
import { reloadAfterLostReply } from './reloadAfterLostReply';

interface Texts {
  /** Shown during the request. The user can't use the page meanwhile. */
  busy?: string;
  done?: string;
  /** The error message if the server gives no reason. */
  failed: string;
}

/** Runs a change on the server and tells the user the result. Returns whether it succeeded. */
export async function perform(work: () => Promise<unknown>, { busy, done, failed }: Texts): Promise<boolean> {
  if (busy) Toast.loading(busy, 0);
  try {
    await work();
  } catch (error) {
    logError(failed, error);
    // The mask of the loading toast would cover the error message.
    Toast.hide();
    showFailure(reasonOf(error, failed));
    if (isUndecided(error)) reloadAfterLostReply();
    return false;
  }
  if (done) Toast.success(done, 1.5);
  else if (busy) Toast.hide();
  return true;
}

/** Loads data while the user waits. If that fails, shows the reason and returns undefined. */
export async function loadNow<Answer>(load: () => Promise<Answer>, texts?: Texts): Promise<Answer | undefined> {
  let answer: Answer | undefined;
  const keep = async () => {
    answer = await load();
  };
  await perform(keep, texts ?? { busy: t('加载中...'), failed: t('加载失败') });
  return answer;
}
