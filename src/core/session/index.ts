import { onAppState } from '#/platform/shell';
import { logError } from '../log';
import { AppStorage } from './AppStorage';

export type { MessageNumbers } from './ChoicesStorage';
export type { MaybeNavigator, Navigator, PageParams } from './navigator';
export { RightsSet } from './RightsSet';
export type { AvailableEntries } from './RightsStorage';
export { sessionSlots } from './slots';

/** The client's only session. */
export const storage = new AppStorage();

// Hosted scripts access the session by this global name.
Object.assign(globalThis, { storage });

/** Reads the stored session. Rejects if it cannot be read, and the session is then empty. */
export function loadStorageData(): Promise<object> {
  // The system may end a client in the background without notice.
  onAppState((state) => {
    if (state === 'active') return;
    try {
      storage.keepUnsaved();
    } catch (error) {
      logError('keeping the session', error);
    }
    storage.saved().catch((error: unknown) => logError('saving the session', error));
  });
  return storage._loadStorageData();
}
