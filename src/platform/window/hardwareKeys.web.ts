/** Head-mounted devices do not run the client in a browser. */
export const onShutterKey =
  (_press: () => void): (() => void) =>
  () =>
    undefined;
