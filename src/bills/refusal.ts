import { RequestError, serverMessage } from '#/transport/request';
import type { BillFeature } from './feature';

/** Why the server did not take a change; its own words where the feature shows them. */
export const refusalOf = (error: unknown, { showsServerMessage }: BillFeature, fallback: string): string => {
  const wasAnswered = error instanceof RequestError && Boolean(error.response || error.body);
  if (wasAnswered) return showsServerMessage ? serverMessage(error, fallback) : fallback;
  // No connection, or no answer within reasonable time.
  return (error instanceof Error && error.message) || fallback;
};
