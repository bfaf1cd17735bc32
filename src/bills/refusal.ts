import { RequestError, serverMessage } from '#/transport/request';
import type { BillFeature } from './feature';

/** Why the server refused a change. Some features show the server's own message. */
export const refusalOf = (error: unknown, { showsServerMessage }: BillFeature, fallback: string): string => {
  const wasAnswered = error instanceof RequestError && Boolean(error.response || error.body);
  if (wasAnswered) return showsServerMessage ? serverMessage(error, fallback) : fallback;
  // There was no connection, or no reply in time.
  return (error instanceof Error && error.message) || fallback;
};
