import { RequestError, serverMessage } from '#/services/request';
import type { BillFeature } from './feature';

/** Why the server did not take a change; its own words where the feature shows them. */
export const refusalOf = (error: unknown, { showsServerMessage }: BillFeature, fallback: string): string => {
  if (!showsServerMessage) return fallback;
  if (error instanceof RequestError && error.response) return serverMessage(error, fallback);
  return (error instanceof Error && error.message) || fallback;
};
