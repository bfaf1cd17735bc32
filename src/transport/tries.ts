import { newKey } from '#/core/ids';
import { storage } from '#/core/session';
import { md5 } from '#/platform/crypto';
import { methodOf, type RequestOptions } from './options';

/** Milliseconds after which a repeated change counts as a new one. */
const SAME_CHANGE = 5 * 60_000;

interface Change {
  key: string;
  time: number;
  isDeletion: boolean;
  /** A try has ended without a reply, so the server may have made the change. */
  isLost?: boolean;
}

/** Changes that the server may or may not have made, by a hash of their content. */
const open = new Map<string, Change>();

/**
 * Returns the idempotency key for a change without one. The key stays the same until the server has replied, so the
 * change is made only once, even if the browser repeats the request or the user tries again after a lost reply.
 */
export const beginTry = (options: RequestOptions, address: string): string => {
  const { body = '', oneAtATime } = options;
  const method = methodOf(options);
  // After a new login or in another tenant, it is a different change.
  const owner = `${storage.getUserId()} ${storage.getTenantId()}`;
  const name = md5(`${owner} ${method} ${address} ${oneAtATime ? '' : body}`);
  const last = open.get(name);
  const time = Date.now();
  const isSame = last && time - last.time < SAME_CHANGE;
  const change = isSame ? { ...last, time } : { key: newKey(), time, isDeletion: method === 'DELETE' };
  open.set(name, change);
  return change.key;
};

/** Keys of changes for which at least one try had no reply. */
const unanswered = new Set<string>();

/** Whether the server may have received the form although there was no reply. */
export const mayHaveArrived = (key = ''): boolean => unanswered.has(key);

/** The same for a form that may add something to its key, such as the user's decision. */
export const partMayHaveArrived = (key: string): boolean => [...unanswered].some((one) => one.startsWith(key));

/**
 * Records whether the server has decided about a change. Returns true if an earlier try may already have deleted the
 * record.
 */
export const endTry = (key: string | undefined, isDecided: boolean): boolean => {
  if (key && !isDecided) unanswered.add(key);
  const [name, change] = [...open].find(([, one]) => one.key === key) ?? [];
  if (!name || !change) return false;
  if (isDecided) open.delete(name);
  else open.set(name, { ...change, isLost: true });
  return change.isDeletion && Boolean(change.isLost);
};
