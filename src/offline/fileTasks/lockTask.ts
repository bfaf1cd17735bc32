import { inOrder } from '#/platform/inOrder';

const turns = inOrder();

/** A lock with one holder at a time, in the order of the calls. Resolves to the function that releases it. */
export const lockTask = (): Promise<() => void> =>
  new Promise((begin) => {
    turns('lock', () => new Promise<void>(begin));
  });
