import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

let lastTag = 0;

/** Keeps the screen on until the function that it returns is called. */
export const keepAwake = (): (() => void) => {
  lastTag += 1;
  const tag = `awake-${lastTag}`;
  // A browser refuses while its window is hidden, and then nobody looks at the screen.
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
