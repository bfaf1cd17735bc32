import Storage from 'expo-sqlite/kv-store';
import { inOrder } from '../internal/inOrder';

const steps = inOrder();

/** Persistent texts by key. Operations on the same key take effect in the order of the calls. */
export const getItem = (key: string): Promise<string | null> => steps(key, () => Storage.getItemAsync(key));
export const setItem = (key: string, value: string): Promise<void> =>
  steps(key, () => Storage.setItemAsync(key, value));
export const removeItem = (key: string): Promise<void> =>
  steps(key, async () => {
    await Storage.removeItemAsync(key);
  });
export const getAllKeys = (): Promise<string[]> => Storage.getAllKeysAsync();
