import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { inOrder } from '#/platform/inOrder';
import { RequestError, refusalText } from '../RequestError';
import { keepTrying } from './keepTrying';

/** A job that is older than this is dropped. */
const MONTH = 30 * 86_400_000;

interface Options<Job> {
  /** The first part of the key under which the device keeps the jobs of each user. */
  keptAs: string;
  send: (job: Job) => Promise<void>;
  /** Tells the user why the server has refused a job. It is not sent again. */
  onRefused: (reason: string) => void;
  /** Called after each try. `isOver` is false if the job goes on waiting. */
  onTried?: (job: Job, isOver: boolean) => void;
}

/** The server's reason if it has refused for good. Empty after a server error, because a retry may succeed. */
const refusalOf = (error: unknown): string =>
  error instanceof RequestError && !error.needLogin && !((error.response?.status ?? 0) >= 500)
    ? refusalText(error.body)
    : '';

/**
 * Sends jobs, which are plain data, until the server accepts or refuses them. The device keeps them meanwhile, also
 * across a restart.
 */
export const keepSending = <Job extends object>(name: string, { keptAs, send, onRefused, onTried }: Options<Job>) => {
  type Kept = Job & { since: number };
  const keyOfUser = () => `${keptAs}_${storage.getUserId()}_${storage.getTenantId()}`;
  const keptIn = (key: string): Kept[] =>
    (storage.getItem<Kept[]>(key) ?? []).filter(({ since }) => Date.now() - since < MONTH);

  const trySending = async (key: string, job: Kept): Promise<void> => {
    const isIt = (one: Kept) => JSON.stringify(one) === JSON.stringify(job);
    // Another call may have sent it meanwhile, or the user may have logged out.
    if (!storage.isLogin() || keyOfUser() !== key || !keptIn(key).some(isIt)) return;
    try {
      await send(job);
    } catch (error) {
      logError(name, error);
      const refusal = refusalOf(error);
      // If the user has logged out meanwhile, the refusal is repeated when that user is back.
      if (!refusal || keyOfUser() !== key) {
        background.later();
        return onTried?.(job, false);
      }
      onRefused(refusal);
    }
    storage.setItem(
      key,
      keptIn(key).filter((one) => !isIt(one)),
    );
    onTried?.(job, true);
  };

  const turns = inOrder();
  /** Only once at a time: the server refuses duplicates, and a retry may start during the first try. */
  const sendOnce = (key: string, job: Kept) => turns(JSON.stringify(job), () => trySending(key, job));

  const background = keepTrying(name, async () => {
    const key = keyOfUser();
    for (const job of keptIn(key)) await sendOnce(key, job);
  });

  return {
    /**
     * Returns a function that adds a job for the present user, even if another one has logged in since. It resolves
     * after the first try.
     */
    adder: () => {
      const key = keyOfUser();
      return async (job: Job): Promise<void> => {
        const kept = { ...job, since: Date.now() };
        storage.setItem(key, [...keptIn(key), kept]);
        await sendOnce(key, kept);
      };
    },
    /** Sends the waiting jobs now, and again whenever the network returns. */
    begin: background.begin,
    waiting: (): Job[] => keptIn(keyOfUser()),
  };
};
