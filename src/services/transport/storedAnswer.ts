import { toBase64 } from '#/platform/crypto';
import type { HttpAnswer } from '#/platform/http';
import type { JsonReply } from './options';

/** Gives a stored reply the form of a server's answer, so that callers need not tell the two apart. */
export const storedAnswer = (reply: JsonReply<unknown>): HttpAnswer => {
  const body = typeof reply.data === 'string' ? reply.data : JSON.stringify(reply.data ?? '');
  return {
    status: 200,
    headers: {},
    url: '',
    text: async () => body,
    json: async () => JSON.parse(body),
    base64: async () => toBase64(body),
    blob: async () => new Blob([body]),
  };
};
