/**
 * Drops presses that follow an accepted one within `ms`. One guard serves all buttons of a kind, so that a
 * thumb that hits two of them in passing opens one page. A dropped press does not lengthen the pause.
 */
export const pressGuard = (ms: number) => {
  let busy = false;
  return (run: () => void): void => {
    if (busy) return;
    busy = true;
    setTimeout(() => {
      busy = false;
    }, ms);
    run();
  };
};

const ECHO = 1000;
let last = { what: '', time: -ECHO };

/** Takes a quick second press on the same thing for an echo of the first. One on `what` else is meant, however soon. */
export const callOnceInInterval = (run: () => void, what: string, ms = ECHO): void => {
  const time = performance.now();
  if (what === last.what && time - last.time < ms) return;
  last = { what, time };
  run();
};
