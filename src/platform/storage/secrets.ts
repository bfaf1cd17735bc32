import { deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';
import { encode } from 'js-base64';

/** Texts that only this client on this device can read. The key store takes plain letters only as names. */
const nameOf = (key: string) => encode(key, true);

export const getSecret = (key: string): Promise<string | null> => getItemAsync(nameOf(key));
export const setSecret = (key: string, value: string): Promise<void> => setItemAsync(nameOf(key), value);
export const removeSecret = (key: string): Promise<void> => deleteItemAsync(nameOf(key));
