import { isOwnServer } from '#/core/hosts';
import { storage } from '#/core/session';
import { randomKey } from '#/offline/projectQueues/randomKey';
import { md5 } from '#/platform/crypto';
import { RequestError, type RequestOptions } from '#/services/transport/request';
import { absolute } from './address';

/** A change that was sent again after this time, in milliseconds, is a new one. */
const SAME_CHANGE = 5 * 60_000;

/** Changes of which nobody knows whether the server has made them, by what they say. */
const unanswered = new Map<string, { key: string; time: number }>();

/** The server has decided: it made the change, or refused it. */
const isDecided = (error: unknown): boolean =>
  error instanceof RequestError && error.response !== undefined && error.response.status < 500;

/**
 * Sends what a page asks for. Pages know nothing of the keys by which the server tells a repeated form from a new one: so
 * a change whose reply was lost keeps its key, and when the user presses again the server still makes it only once.
 */
export const sendOnce = async <Result>(
  address: string,
  options: RequestOptions,
  send: (options: RequestOptions) => Promise<Result>,
): Promise<Result> => {
  const { method = 'GET', body = '' } = options;
  if (['GET', 'HEAD'].includes(method) || !isOwnServer(absolute(address))) return send(options);
  // Whoever logs in meanwhile, or goes to another tenant, makes a change of his own.
  const owner = `${storage.getUserId()} ${storage.loadLastTenant()}`;
  const change = md5(`${owner} ${method} ${address} ${body}`);
  const last = unanswered.get(change);
  const key = last && Date.now() - last.time < SAME_CHANGE ? last.key : randomKey();
  unanswered.set(change, { key, time: Date.now() });
  try {
    // Only as a header: what counts as a success is for the page to say, also an empty reply.
    const result = await send({ ...options, headers: { 'Idempotency-Key': key, ...options.headers } });
    unanswered.delete(change);
    return result;
  } catch (error) {
    if (isDecided(error)) unanswered.delete(change);
    throw error;
  }
};
