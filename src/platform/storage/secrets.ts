import { deleteItemAsync, getItemAsync, setItemAsync, WHEN_UNLOCKED_THIS_DEVICE_ONLY } from 'expo-secure-store';
import { encode } from 'js-base64';

/** Texts that only this client on this device can read. The key store takes plain letters only as names. */
const nameOf = (key: string) => encode(key, true);

export const getSecret = (key: string): Promise<string | null> => getItemAsync(nameOf(key));
/** Not even a backup carries them to another iPhone. */
export const setSecret = (key: string, value: string): Promise<void> =>
  setItemAsync(nameOf(key), value, { keychainAccessible: WHEN_UNLOCKED_THIS_DEVICE_ONLY });
export const removeSecret = (key: string): Promise<void> => deleteItemAsync(nameOf(key));
