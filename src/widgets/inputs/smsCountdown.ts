import { useSyncExternalStore } from 'react';

/** Seconds until the next code can be requested. The countdown continues when the page is closed. */
const wait = 60;

let endsAt = 0;
let timer: ReturnType<typeof setInterval> | undefined;
const listeners = new Set<() => void>();

const redraw = () => {
  if (secondsLeft() === null) clearInterval(timer);
  for (const listener of listeners) listener();
};

/** The seconds to show on the button, or null if a code can be requested. */
const secondsLeft = (): number | null => {
  const left = Math.round((endsAt - Date.now()) / 1000);
  return left > 0 ? left - 1 : null;
};

/** Calls `send` and starts the countdown, unless it is already running. */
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
