/** Milliseconds by which the device's clock is ahead of the server's, as the last answer tells. */
let ahead = 0;

export const noteServerTime = (date?: string): void => {
  const time = Date.parse(date ?? '');
  if (time) ahead = Date.now() - time;
};

/** A moment that the server names, in seconds of the device's own clock, however wrong that one is. */
export const onDeviceClock = (seconds?: number): number | undefined => seconds && Math.round(seconds + ahead / 1000);
