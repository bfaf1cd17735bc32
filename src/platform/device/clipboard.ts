import { setStringAsync } from 'expo-clipboard';

/** Copies a text, which may still be loading. */
export const copyText = async (text: string | Promise<string>): Promise<void> => {
  await setStringAsync(await text);
};
