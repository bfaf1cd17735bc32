/** Milliseconds by which the device's clock is ahead of the server's, according to the latest response. */
let ahead = 0;

export const noteServerTime = (date?: string): void => {
  const time = Date.parse(date ?? '');
  if (time) ahead = Date.now() - time;
};

/** Converts a time of the server, in seconds, to the device's clock, which may be wrong. */
export const onDeviceClock = (seconds?: number): number | undefined => seconds && Math.round(seconds + ahead / 1000);
