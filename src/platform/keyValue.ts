import Storage from 'expo-sqlite/kv-store';

/** Texts by key that outlive the client. Writes take effect in the order of their calls. */
export const getItem = (key: string): Promise<string | null> => Storage.getItemAsync(key);
export const setItem = (key: string, value: string): Promise<void> => Storage.setItemAsync(key, value);
export const removeItem = async (key: string): Promise<void> => {
  await Storage.removeItemAsync(key);
};
export const getAllKeys = (): Promise<string[]> => Storage.getAllKeysAsync();
