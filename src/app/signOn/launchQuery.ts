import { pageAddress, replaceAddress } from '#/platform/window/page';

/** A parameter of the address with which the client was opened, empty for a bare name. A "+" stays one: tokens hold it. */
export const getQueryString = (name: string): string | null => {
  const pairs = pageAddress()?.query.split('&');
  const pair = pairs?.find((part) => part === name || part.startsWith(`${name}=`));
  if (pair === undefined) return null;
  const text = pair.slice(name.length + 1);
  try {
    return decodeURIComponent(text);
  } catch {
    // A stray percent sign stands for itself.
    return text;
  }
};

/** Still needed after a reload, and no secret. */
const lasting = ['lang', 'u'];

/** Takes tokens and codes out of the address before anybody can copy it or find it in the history. */
export const clearLaunchQuery = (): void => {
  const address = pageAddress();
  if (!address) return;
  const kept = lasting.flatMap((name) => {
    const value = getQueryString(name);
    return value ? [`${name}=${encodeURIComponent(value)}`] : [];
  });
  replaceAddress(address.path + (kept.length ? `?${kept.join('&')}` : ''));
};

/** The way back to the address as it is now. */
export const keepLaunchQuery = (): (() => void) => {
  const address = pageAddress();
  return () => {
    if (address) replaceAddress(`${address.path}?${address.query}`);
  };
};
