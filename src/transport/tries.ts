import { newKey } from '#/core/ids';
import { storage } from '#/core/session';
import { md5 } from '#/platform/crypto';
import type { RequestOptions } from './options';

/** A change that comes again after this time, in milliseconds, is a new one. */
const SAME_CHANGE = 5 * 60_000;

interface Change {
  key: string;
  time: number;
  isDeletion: boolean;
  /** A try has ended without an answer: the server may have made the change. */
  isLost?: boolean;
}

/** Changes of which nobody knows whether the server has made them, by what they say. */
const open = new Map<string, Change>();

/**
 * The key of a change to which no form has given one. It keeps it until the server has answered: so it is made only once
 * when the browser repeats the request by itself, and when the user presses again after its reply was lost.
 */
export const beginTry = ({ method, body = '', oneAtATime }: RequestOptions, address: string): string => {
  // Whoever logs in meanwhile, or goes to another tenant, makes a change of his own.
  const owner = `${storage.getUserId()} ${storage.loadLastTenant()}`;
  const name = md5(`${owner} ${method} ${address} ${oneAtATime ? '' : body}`);
  const last = open.get(name);
  const time = Date.now();
  const isSame = last && time - last.time < SAME_CHANGE;
  const change = isSame ? { ...last, time } : { key: newKey(), time, isDeletion: method === 'DELETE' };
  open.set(name, change);
  return change.key;
};

/** Keys of changes that have left the device, and to which no answer came at least once. */
const unheard = new Set<string>();

/** Whether the server may have a form although it never said so. */
export const mayHaveArrived = (key = ''): boolean => unheard.has(key);

/**
 * Notes whether the server has decided about a change, or nobody knows. Answers whether it may have deleted before what
 * it does not find now.
 */
export const endTry = (key: string | undefined, isDecided: boolean): boolean => {
  if (key && !isDecided) unheard.add(key);
  const [name, change] = [...open].find(([, one]) => one.key === key) ?? [];
  if (!name || !change) return false;
  if (isDecided) open.delete(name);
  else open.set(name, { ...change, isLost: true });
  return change.isDeletion && Boolean(change.isLost);
};
