/** No browser runs on such a device. */
export const onShutterKey =
  (_press: () => void): (() => void) =>
  () =>
    undefined;
