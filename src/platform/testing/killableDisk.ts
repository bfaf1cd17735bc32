import { disk } from './fakeDisk';
import { FakeFolder } from './fakeFileSystem';

type Method = (...args: unknown[]) => unknown;

let left = Infinity;
let wasKilled = false;

/** Whether the client was killed. Its pending promises then never resolve. */
export const isKilled = (): boolean => wasKilled;

/** Counts a change on the disk. From the step at which the client is killed, no change reaches the disk. */
const step = (): void => {
  left -= 1;
  if (left >= 0) return;
  wasKilled = true;
  throw new Error('The client was killed');
};

const before = (prototype: object, name: string, check: (owner: never, args: never) => void): void => {
  const original = Reflect.get(prototype, name) as Method;
  Reflect.set(prototype, name, async function wrapped(this: object, ...args: unknown[]) {
    check(this as never, args as never);
    return original.apply(this, args);
  });
};

const isNew = (folder: FakeFolder, [name, options]: [string, { create?: boolean }?]) =>
  options?.create && !folder.entries.has(name);
for (const name of ['getFileHandle', 'getDirectoryHandle']) {
  before(FakeFolder.prototype, name, (folder: FakeFolder, args: [string]) => {
    if (isNew(folder, args)) step();
  });
}
before(FakeFolder.prototype, 'removeEntry', (folder: FakeFolder, [name]: [string]) => {
  step();
  const entry = folder.entries.get(name);
  // A folder is deleted file by file.
  if (entry?.kind !== 'directory') return;
  for (const one of [...entry.entries.keys()]) {
    entry.entries.delete(one);
    step();
  }
});

const fileMethods = async () => Object.getPrototypeOf(await new FakeFolder().getFileHandle('any', { create: true }));
const ready = fileMethods().then((file) => before(file, 'move', step));

// The simulated files and databases check this before each write.
Object.defineProperty(disk, 'full', {
  get: () => {
    left -= 1;
    wasKilled ||= left < 0;
    return left < 0;
  },
  set: () => undefined,
});

/**
 * Runs `work` once for each of its changes on the disk, and kills the client at that change. After each run `look`
 * checks the disk, as after a restart. Ends with the first run that is not interrupted.
 */
export const killAtEachStep = async (work: () => Promise<unknown>, look: (step: number) => Promise<void>) => {
  await ready;
  for (let killedAt = 0; ; killedAt += 1) {
    left = killedAt;
    wasKilled = false;
    await work().catch((error: Error) => {
      if (!wasKilled) throw error;
    });
    left = Infinity;
    const isUndisturbed = !wasKilled;
    wasKilled = false;
    await look(killedAt);
    if (isUndisturbed) return;
  }
};
