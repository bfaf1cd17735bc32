import { pageAddress, replaceAddress } from '#/platform/window/page';

/**
 * A parameter of the address with which the client was opened. Empty if it has no value. A "+" is kept, because tokens
 * can contain it.
 */
export const getQueryString = (name: string): string | null => {
  const pairs = pageAddress()?.query.split('&');
  const pair = pairs?.find((part) => part === name || part.startsWith(`${name}=`));
  if (pair === undefined) return null;
  const text = pair.slice(name.length + 1);
  try {
    return decodeURIComponent(text);
  } catch {
    // A percent sign that encodes nothing is kept.
    return text;
  }
};

/** Still needed after a reload, and not secret. */
const lasting = ['lang', 'u'];

/** Removes tokens and codes from the address, before anybody can copy them or find them in the history. */
export const clearLaunchQuery = (): void => {
  const address = pageAddress();
  if (!address) return;
  const kept = lasting.flatMap((name) => {
    const value = getQueryString(name);
    return value ? [`${name}=${encodeURIComponent(value)}`] : [];
  });
  replaceAddress(address.path + (kept.length ? `?${kept.join('&')}` : ''));
};

/** Returns a function that restores the current address. */
export const captureLaunchQuery = (): (() => void) => {
  const address = pageAddress();
  return () => {
    if (address) replaceAddress(`${address.path}?${address.query}`);
  };
};
