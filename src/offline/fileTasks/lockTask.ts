import { inOrder } from '#/platform/inOrder';

const turns = inOrder();

/** One holder at a time, in the order of asking. Resolves to what ends the turn. */
export const lockTask = (): Promise<() => void> =>
  new Promise((begin) => {
    turns('lock', () => new Promise<void>(begin));
  });
