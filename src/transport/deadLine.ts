import { t } from '#/core/i18n';
import { NoAnswer } from '#/platform/http';
import { isServerResponding, noteResponse, noteTraffic } from '#/platform/network';
import { RequestError } from './RequestError';

/** Milliseconds without progress until the server is tested. Each further wait is twice as long. */
const SILENCE = 3000;

export const noNetworkError = (): RequestError =>
  Object.assign(new RequestError(t('暂无网络，请稍后重试')), { OffNetWork: true });

/** Calls `cut` if there is no progress for a few seconds and the server does not respond to other requests either. */
const watchSilence = (cut: () => void) => {
  let nextTest = SILENCE;
  let isOver = false;
  let timer: ReturnType<typeof setTimeout>;
  const wait = () => {
    clearTimeout(timer);
    if (!isOver) timer = setTimeout(ask, nextTest);
  };
  const ask = async () => {
    if (!(await isServerResponding()) && !isOver) return cut();
    nextTest *= 2;
    wait();
  };
  wait();
  return {
    alive: () => {
      noteTraffic();
      wait();
    },
    end: () => {
      isOver = true;
      clearTimeout(timer);
    },
  };
};

/**
 * Runs a request to the client's own server. It has to call `alive` whenever data is sent or received. On a dead line
 * it fails as without a network, after all listeners of the network state were notified. If the server is only slow,
 * the request continues.
 */
export const failOnDeadLine = async <T>(exchange: (alive: () => void) => Promise<T>, stop: () => void): Promise<T> => {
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
    const isUnanswered = error instanceof NoAnswer && error.reason !== 'cancelled';
    throw isDead || (isUnanswered && !(await isServerResponding(start))) ? noNetworkError() : error;
  } finally {
    silence.end();
  }
  await noteResponse();
  return answer;
};
