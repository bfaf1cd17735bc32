import { withoutNulls } from '#/core/withoutNulls';
import { getData } from '#/transport/rest';
import { LocalDataFileLoader } from '../answers';
import { OfflineBasicData } from '../fileStore';
import { serverRequests } from './serverRequests';

/** Asks the server for a reply, has the device keep it, and resolves to what it says. */
export type Bring = <T>(path: string, storeOf?: typeof OfflineBasicData) => Promise<T>;

/**
 * Brings what a run needs to the folder of the user and project in which it began, wherever he goes meanwhile. Begin with
 * it: what is asked for by pages is kept for the project in sight.
 */
export const bringingTo = (
  owner: string,
  { ask }: Pick<ReturnType<typeof serverRequests>, 'ask'> = serverRequests(),
): Bring => {
  return async <T>(path: string, storeOf = OfflineBasicData) => {
    // Web modules read these copies, too.
    const reply = await ask((options) => getData<T>(path, {}, { ...options, asSent: true }));
    await LocalDataFileLoader.keep(storeOf(owner), path, reply);
    return withoutNulls(reply.data) as T;
  };
};
