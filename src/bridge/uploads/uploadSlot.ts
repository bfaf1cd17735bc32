/** How many files the pages of the client send at once. */
const QRN_Max_Uploading_Count = 3;

let taken = 0;
const waiting: (() => void)[] = [];

/** Resolves when there is room for one more upload, first come, first served. The result makes room again. */
export const acquireUploadSlot = async (): Promise<() => void> => {
  if (taken < QRN_Max_Uploading_Count) taken += 1;
  // Whoever goes hands his place to the next one.
  else await new Promise<void>((resolve) => waiting.push(resolve));
  return () => {
    const next = waiting.shift();
    if (next) next();
    else taken -= 1;
  };
};
