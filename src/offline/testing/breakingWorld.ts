/**
 * How the client is interrupted at a step: it ends before the step, or it continues, but the reply to the request is
 * lost.
 */
export type Break = 'killed' | 'replyLost';

type Method = (...args: unknown[]) => Promise<unknown>;

/** For each step since the last `breakAt`: whether it was a request. */
let steps: boolean[] = [];
let place = 0;
let kind: Break = 'killed';
let isDead = false;

const killed = () => new Error('The client was killed');

const step = async (work: () => Promise<unknown>, isRequest: boolean): Promise<unknown> => {
  // A killed client does nothing more, even if its code still runs.
  if (isDead) throw killed();
  steps.push(isRequest);
  if (steps.length !== place) return work();
  if (kind === 'killed') {
    isDead = true;
    throw killed();
  }
  await work();
  throw new TypeError('fetch failed');
};

const watch = (owner: object, name: string, isRequest = false) => {
  const original = Reflect.get(owner, name) as Method;
  const value = function (this: unknown, ...args: unknown[]) {
    return step(() => original.apply(this, args), isRequest);
  };
  Object.defineProperty(owner, name, { value, configurable: true, writable: true });
};

/** Watches every step with a lasting effect: changes on the disk, and requests. */
export const watchSteps = async (): Promise<void> => {
  const root = await navigator.storage.getDirectory();
  const file = await root.getFileHandle('any', { create: true });
  await root.removeEntry('any');
  watch(Object.getPrototypeOf(file), 'createWritable');
  watch(Object.getPrototypeOf(file), 'move');
  watch(Object.getPrototypeOf(root), 'removeEntry');
  watch(globalThis, 'fetch', true);
};

/** Counts the steps from now on, and interrupts the client once, at the given step. With 0, never. */
export const breakAt = (step: number, how: Break = 'killed'): void => {
  steps = [];
  place = step;
  kind = how;
  isDead = false;
};

export const wasKilled = (): boolean => isDead;

/** For each step since `breakAt`: whether it was a request. */
export const stepsDone = (): boolean[] => steps;
