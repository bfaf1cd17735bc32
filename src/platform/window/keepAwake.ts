import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

let lastTag = 0;

/** Keeps the screen on until the returned function is called. */
export const keepAwake = (): (() => void) => {
  lastTag += 1;
  const tag = `awake-${lastTag}`;
  // A browser refuses while its window is hidden. The screen does not matter then.
  const started = activateKeepAwakeAsync(tag).then(
    () => true,
    (error) => {
      console.debug('The screen may go dark', error);
      return false;
    },
  );
  return () => {
    started
      .then((on) => (on ? deactivateKeepAwake(tag) : undefined))
      .catch((error) => console.debug('The screen stays on', error));
  };
};
