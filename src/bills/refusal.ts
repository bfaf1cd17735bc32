import { isUndecided, RequestError } from '#/transport/RequestError';
import { reasonOf } from '#/transport/showFailure';
import type { BillFeature } from './feature';

/** Why a change was not made. Some features show the server's own message if it has refused the change. */
export const refusalOf = (error: unknown, { showsServerMessage }: BillFeature, fallback: string): string => {
  if (!(error instanceof RequestError)) return (error instanceof Error && error.message) || fallback;
  return showsServerMessage || isUndecided(error) ? reasonOf(error, fallback) : fallback;
};
