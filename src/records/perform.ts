import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { reasonOf, tellFailure } from '#/transport/tellFailure';
import { Toast } from '#/widgets/overlay/Toast';

interface Texts {
  /** Holds back touches meanwhile. */
  busy?: string;
  done?: string;
  /** Said where the server gives no reason of its own. */
  failed: string;
}

/** Changes something on the server, and tells the user how it went. Returns whether it was done. */
export async function perform(work: () => Promise<unknown>, { busy, done, failed }: Texts): Promise<boolean> {
  if (busy) Toast.loading(busy, 0);
  try {
    await work();
  } catch (error) {
    logError(failed, error);
    // Its mask would keep the user from the message.
    Toast.hide();
    tellFailure(reasonOf(error, failed));
    return false;
  }
  if (done) Toast.success(done, 1.5);
  else if (busy) Toast.hide();
  return true;
}

/** Loads something for which the user waits. Nothing comes back when that fails, of which he hears. */
export async function loadNow<Answer>(load: () => Promise<Answer>, texts?: Texts): Promise<Answer | undefined> {
  let answer: Answer | undefined;
  const keep = async () => {
    answer = await load();
  };
  await perform(keep, texts ?? { busy: t('加载中...'), failed: t('加载失败') });
  return answer;
}
