/*
 * Runs the phone's file module on a real temporary directory, through a fake of Expo's file system
 * that can fail partway. `breakAt` limits how many steps the fake may still take, and `restarted`
 * lifts that limit and loads the module afresh, as a new start of the app would. The tests cover
 * interrupted writes, a failed copy and paths that must stay inside the app's folders.
 */
import { existsSync, promises as fs, mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { fileURLToPath } from 'node:url';

/** Simulates a phone's disk: writing first truncates the file, and moving first deletes the target. */
const root = mkdtempSync(`${tmpdir()}/phone `);
let breakAt = Infinity;
/**
 * With `breakAt` at 2, two steps pass and the third throws, as do later ones until a restart.
 * Reading, deleting and creating folders take no step.
 */
const step = () => {
  breakAt -= 1;
  if (breakAt < 0) throw new Error('The app was killed');
};
/**
 * Decodes the "%20" that stands for the space in the root's name.
 */
const at = (uri: string) => fileURLToPath(uri);

const mockDisk = {
  documentDirectory: `file://${root.replace(' ', '%20')}/documents/`,
  cacheDirectory: `file://${root.replace(' ', '%20')}/caches/`,
  getInfoAsync: async (uri: string) => {
    const info = await fs.stat(at(uri)).catch(() => null);
    if (!info) return { exists: false };
    return { exists: true, isDirectory: info.isDirectory(), size: info.size, modificationTime: info.mtimeMs / 1000 };
  },
  makeDirectoryAsync: (uri: string) => fs.mkdir(at(uri), { recursive: true }),
  readDirectoryAsync: (uri: string) => fs.readdir(at(uri)),
  readAsStringAsync: (uri: string, { encoding }: { encoding: BufferEncoding }) => fs.readFile(at(uri), encoding),
  deleteAsync: (uri: string) => fs.rm(at(uri), { recursive: true, force: true }),
  copyAsync: async ({ from, to }: { from: string; to: string }) => {
    step();
    await fs.copyFile(at(from), at(to));
  },
  writeAsStringAsync: async (uri: string, text: string, { append }: { append?: boolean }) => {
    step();
    if (append) return fs.appendFile(at(uri), text);
    // A kill at the next step leaves just the first character, such as "n" of "new text".
    await fs.writeFile(at(uri), text.slice(0, 1));
    step();
    await fs.writeFile(at(uri), text);
  },
  moveAsync: async ({ from, to }: { from: string; to: string }) => {
    step();
    // A kill after this line leaves no target, while the source still exists.
    await fs.rm(at(to), { force: true });
    step();
    await fs.rename(at(from), at(to));
  },
};
// Jest hoists this call above the imports and accepts the outer variable because its name starts
// with "mock".
jest.mock('expo-file-system/legacy', () => mockDisk);

/** Loads the phone's version of the module. The other tests use the browser's. */
const restarted = (): typeof import('./files') => {
  jest.resetModules();
  breakAt = Infinity;
  return require('./files.ts');
};

afterAll(() => rmSync(root, { recursive: true }));

it.each([
  ['the first', null],
  ['a later', 'old text'],
])('%s write that is interrupted at any step leaves the old content or the new', async (_name, before) => {
  const outcomes = new Set<string | null>();
  for (let killedAt = 0; killedAt < 8; killedAt += 1) {
    const files = restarted();
    const path = `${files.folders.documents}/队列 ${killedAt}.json`;
    // Written before the limit is set, so the old content is complete.
    if (before) await files.writeFile(path, before);
    breakAt = killedAt;
    // The write may also succeed, when it needs no more steps than allowed. An error other than
    // the simulated one fails the test.
    await files.writeFile(path, 'new text').catch((error) => expect(error.message).toBe('The app was killed'));
    const after = restarted();
    const names = (await after.readDir(after.folders.documents)).map((entry) => entry.name);
    const content = (await after.exists(path)) ? await after.readFile(path) : null;
    // The folder's listing and `exists` must agree on whether the file is there.
    expect(names.includes(`队列 ${killedAt}.json`)).toBe(content !== null);
    outcomes.add(content);
    // What an interrupted write left behind must not block the next one.
    await after.writeFile(path, 'again');
    expect(await after.readFile(path)).toBe('again');
  }
  // A set keeps the order of insertion: the earliest kill must leave the old content, a late one
  // the new, and a fragment would appear as a third entry.
  expect([...outcomes]).toEqual([before, 'new text']);
});

it('a copy for which the device has no room leaves nothing behind', async () => {
  const full = jest.spyOn(mockDisk, 'copyAsync').mockImplementation(async ({ to }) => {
    // Leaves a partial target before failing, as a full disk can.
    await fs.writeFile(at(to), 'too');
    throw new Error('No space left on device');
  });
  const files = restarted();
  const video = `${files.folders.temp}/video`;
  await files.writeFile(video, 'too long');
  await expect(files.copyFile(video, `${files.folders.documents}/waiting/video`)).rejects.toThrow('No space left');
  full.mockRestore();
  // The target's folder was created and stays, but the partial copy is gone.
  expect(readdirSync(`${root}/documents/waiting`)).toEqual([]);
});

it('keeps "/sdcard" and everything else inside the folders of the app', async () => {
  const files = restarted();
  await files.writeFile('/sdcard/bimcache/a b.txt', 'x');
  await files.moveFile('file:///sdcard/bimcache', `${files.folders.temp}/moved`);
  expect(readFileSync(`${root}/caches/temp/moved/a b.txt`, 'utf8')).toBe('x');
  // Looks at the real disk of the machine that runs the test.
  expect(existsSync('/sdcard/bimcache')).toBe(false);
  expect(readdirSync(`${root}/documents/external`)).toEqual([]);
  await expect(files.writeFile('/sdcard/../x', '')).rejects.toThrow('文件路径无效');
});
