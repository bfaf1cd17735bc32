/** How the client breaks off at a step: it ends before it, or it lives, but the answer to the request is lost. */
export type Break = 'killed' | 'replyLost';

type Method = (...args: unknown[]) => Promise<unknown>;

/** Whether each step since the last `breakAt` was a request. */
let steps: boolean[] = [];
let place = 0;
let kind: Break = 'killed';
let isDead = false;

const killed = () => new Error('The client was killed');

const step = async (work: () => Promise<unknown>, isRequest: boolean): Promise<unknown> => {
  // An ended client does nothing more, however far its code had come.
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

/** Sees every step that leaves a trace: what changes the disk, and what is sent. */
export const watchSteps = async (): Promise<void> => {
  const root = await navigator.storage.getDirectory();
  const file = await root.getFileHandle('any', { create: true });
  await root.removeEntry('any');
  watch(Object.getPrototypeOf(file), 'createWritable');
  watch(Object.getPrototypeOf(file), 'move');
  watch(Object.getPrototypeOf(root), 'removeEntry');
  watch(globalThis, 'fetch', true);
};

/** Counts from now on, and breaks off once, at the given step; at 0 never. */
export const breakAt = (step: number, how: Break = 'killed'): void => {
  steps = [];
  place = step;
  kind = how;
  isDead = false;
};

export const wasKilled = (): boolean => isDead;

/** The steps since `breakAt`, each with whether it was a request. */
export const stepsDone = (): boolean[] => steps;
