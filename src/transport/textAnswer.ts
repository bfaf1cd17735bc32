import { toBase64 } from '#/platform/crypto';
import type { HttpAnswer } from '#/platform/http';
import type { JsonReply } from './options';

/** Wraps a text in the same form as the response of a normal request. */
export const textAnswer = (status: number, body: string): HttpAnswer => ({
  status,
  headers: {},
  url: '',
  text: async () => body,
  json: async () => JSON.parse(body),
  base64: async () => toBase64(body),
  blob: async () => new Blob([body]),
});

export const storedAnswer = ({ data }: JsonReply<unknown>): HttpAnswer =>
  textAnswer(200, typeof data === 'string' ? data : JSON.stringify(data ?? ''));
