/** Number of files that web pages upload at the same time. */
const QRN_Max_Uploading_Count = 3;

let taken = 0;
const waiting: (() => void)[] = [];

/**
 * Resolves when there is room for one more upload, in the order of the calls. Call the returned function when it is
 * done.
 */
export const acquireUploadSlot = async (): Promise<() => void> => {
  if (taken < QRN_Max_Uploading_Count) taken += 1;
  // The slot is handed over when another upload ends, so `taken` stays the same.
  else await new Promise<void>((resolve) => waiting.push(resolve));
  return () => {
    const next = waiting.shift();
    if (next) next();
    else taken -= 1;
  };
};
