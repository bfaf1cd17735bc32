/** Writes the text synchronously, for the moment in which the page may be closed. Null deletes it. */
export const storeSync = (key: string, text: string | null): void => {
  if (text === null) localStorage.removeItem(key);
  else localStorage.setItem(key, text);
};

export const readSync = (key: string): string | null => localStorage.getItem(key);
