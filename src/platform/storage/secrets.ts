import { deleteItemAsync, getItemAsync, setItemAsync, WHEN_UNLOCKED_THIS_DEVICE_ONLY } from 'expo-secure-store';
import { encode } from 'js-base64';

/** Secrets are readable only by this client on this device. The key store accepts only simple characters in names. */
const nameOf = (key: string) => encode(key, true);

export const getSecret = (key: string): Promise<string | null> => getItemAsync(nameOf(key));
/** Excludes the secret from backups, so that it is never restored on another iPhone. */
export const setSecret = (key: string, value: string): Promise<void> =>
  setItemAsync(nameOf(key), value, { keychainAccessible: WHEN_UNLOCKED_THIS_DEVICE_ONLY });
export const removeSecret = (key: string): Promise<void> => deleteItemAsync(nameOf(key));
