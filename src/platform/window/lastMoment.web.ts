/** For the moment in which the page may be left: written before the call returns. A null forgets the text. */
export const keepAtOnce = (key: string, text: string | null): void => {
  if (text === null) localStorage.removeItem(key);
  else localStorage.setItem(key, text);
};

export const readKept = (key: string): string | null => localStorage.getItem(key);
