import { withoutNulls } from '#/core/withoutNulls';
import { getData } from '#/transport/rest';
import { OfflineBasicData } from '../dataFolders';
import { LocalDataFileLoader } from '../storedReplies';
import { serverRequests } from './serverRequests';

/** Requests a reply from the server, stores it on the device, and resolves to its data. */
export type LoadAndStore = <T>(path: string, storeOf?: typeof OfflineBasicData) => Promise<T>;

/**
 * Stores replies in the folder of the user and project at the start of a run, wherever the user goes meanwhile. Call
 * this first, because ordinary requests store their replies for the current project.
 */
export const storingRepliesIn = (
  owner: string,
  { ask }: Pick<ReturnType<typeof serverRequests>, 'ask'> = serverRequests(),
): LoadAndStore => {
  return async <T>(path: string, storeOf = OfflineBasicData) => {
    // Web modules read these copies, too.
    const reply = await ask((options) => getData<T>(path, {}, { ...options, asSent: true }));
    await LocalDataFileLoader.keep(storeOf(owner), path, reply);
    return withoutNulls(reply.data) as T;
  };
};
