import { useSyncExternalStore } from 'react';

/** How long a user waits before the next code can be asked for. It outlives the page that asked. */
const wait = 60;

let endsAt = 0;
let timer: ReturnType<typeof setInterval> | undefined;
const listeners = new Set<() => void>();

const redraw = () => {
  if (secondsLeft() === null) clearInterval(timer);
  for (const listener of listeners) listener();
};

/** The seconds that the button shows, or null when a code can be asked for. */
const secondsLeft = (): number | null => {
  const left = Math.round((endsAt - Date.now()) / 1000);
  return left > 0 ? left - 1 : null;
};

/** Runs `send` and starts the countdown, unless it is running. */
export const startCountdown = (send: () => void): void => {
  if (secondsLeft() !== null) return;
  endsAt = Date.now() + wait * 1000;
  clearInterval(timer);
  timer = setInterval(redraw, 1000);
  redraw();
  send();
};

const watch = (listener: () => void) => {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
};

export const useCountdown = (): number | null => useSyncExternalStore(watch, secondsLeft, secondsLeft);
