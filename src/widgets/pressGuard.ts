/**
 * Drops presses that follow an accepted one within `ms`. One guard serves all buttons of a kind, so that a
 * thumb that hits two of them in passing opens one page. A dropped press does not lengthen the pause.
 */
export const pressGuard = (ms: number) => {
  let busy = false;
  return (run: () => void, pause = ms): void => {
    if (busy) return;
    busy = true;
    setTimeout(() => {
      busy = false;
    }, pause);
    run();
  };
};

/** The guard for whatever is not a button of the kit: header items, rows, menu entries. */
export const callOnceInInterval = pressGuard(1000);
