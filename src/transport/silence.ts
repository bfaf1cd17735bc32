import { t } from '#/core/i18n';
import { NoAnswer } from '#/platform/http';
import { isAnswered, noteAnswer, noteSign } from '#/platform/network';
import { RequestError } from './RequestError';

/** So long nobody minds a silent line. The next moments take twice as long each. */
const SILENCE = 3000;

export const noNetwork = (): RequestError =>
  Object.assign(new RequestError(t('暂无网络，请稍后重试')), { OffNetWork: true });

/** Calls `cut` once there was no sign of life for a few seconds and the server answers nobody else either. */
const watchSilence = (cut: () => void) => {
  let patience = SILENCE;
  let isOver = false;
  let timer: ReturnType<typeof setTimeout>;
  const wait = () => {
    clearTimeout(timer);
    if (!isOver) timer = setTimeout(ask, patience);
  };
  const ask = async () => {
    if (!(await isAnswered()) && !isOver) return cut();
    patience *= 2;
    wait();
  };
  wait();
  return {
    alive: () => {
      noteSign();
      wait();
    },
    end: () => {
      isOver = true;
      clearTimeout(timer);
    },
  };
};

/**
 * One exchange with the client's own server; `alive` is called whenever something arrives or goes out. On a dead line it
 * fails as without a network, and all who ask for the network's state know of it by then. A server that is merely slow
 * with this one keeps its time.
 */
export const whileAnswered = async <T>(exchange: (alive: () => void) => Promise<T>, stop: () => void): Promise<T> => {
  const start = performance.now();
  let isDead = false;
  const silence = watchSilence(() => {
    isDead = true;
    stop();
  });
  let answer: T;
  try {
    answer = await exchange(silence.alive);
  } catch (error) {
    const isUnheard = error instanceof NoAnswer && error.reason !== 'cancelled';
    throw isDead || (isUnheard && !(await isAnswered(start))) ? noNetwork() : error;
  } finally {
    silence.end();
  }
  await noteAnswer();
  return answer;
};
