/*
 * Unpacks small archives built in memory and compares the complete content of the target folder
 * with what was packed. The main test interrupts the unpacking at each step and accepts only the
 * state before or the state after, never a mixture. The others cover lifting a single folder and
 * archives that must be refused without touching the existing folder.
 */
import { strToU8, zipSync } from 'fflate';
import { exists, readDir, readFile, writeFile } from '#/platform/storage/files';
import { hasFolder, unzip } from '#/platform/storage/zip';
import { emptyBrowserStorage } from '../testing/browserStorage';
import { killAtEachStep } from '../testing/killableDisk';

const pack = (entries: Record<string, string>) =>
  Buffer.from(zipSync(Object.fromEntries(Object.entries(entries).map(([name, text]) => [name, strToU8(text)]))));

const put = (path: string, archive: Buffer) => writeFile(path, archive.toString('base64'), 'base64');

/** Returns every file below a folder with its text. */
const contentOf = async (folder: string): Promise<Record<string, string>> => {
  // Calls itself for folders and cuts the base folder and its slash from the paths, so results
  // from different folders can be compared.
  const read = async (path: string): Promise<[string, string][]> => {
    const parts = (await readDir(path)).map(
      async (entry): Promise<[string, string][]> =>
        entry.isDirectory ? read(entry.path) : [[entry.path.slice(folder.length + 1), await readFile(entry.path)]],
    );
    return (await Promise.all(parts)).flat();
  };
  return Object.fromEntries(await read(folder));
};

const older = { 'index.html': '1', 'js/a.js': '1', 'js/b.js': '1' };
/**
 * Lacks 'js/b.js' and adds 'css/new.css', so a mixture of both packages equals neither of them.
 */
const newer = { 'index.html': '2', 'js/a.js': '2', 'css/new.css': '2' };

test.each([
  ['the first', null],
  ['a newer', older],
])('%s package is there completely or not at all when unpacking is interrupted at any step', async (_, before) => {
  const seen = new Set<string>();
  const folder = '/library/h5_demo';
  const prepare = async () => {
    emptyBrowserStorage();
    await put('/temp/new.zip', pack(newer));
    if (!before) return;
    await put('/temp/old.zip', pack(before));
    await unzip('/temp/old.zip', folder);
  };
  await prepare();
  await killAtEachStep(
    () => unzip('/temp/new.zip', folder),
    async () => {
      // `hasFolder` must come before reading, because it finishes an interrupted replacement.
      const found = (await hasFolder(folder)) ? await contentOf(folder) : null;
      expect([before, newer]).toContainEqual(found);
      seen.add(JSON.stringify(found));
      await unzip('/temp/new.zip', folder);
      expect(await contentOf(folder)).toEqual(newer);
      // No working folder may remain beside the package after a repeated run.
      expect((await readDir('/library')).map(({ name }) => name)).toEqual(['h5_demo']);
      await prepare();
    },
  );
  // Both outcomes must occur. Otherwise the interruptions would all have come too early or too
  // late to prove anything.
  expect(seen.size).toBe(2);
});

test('leaves out a single folder that contains everything else', async () => {
  await put('/temp/a.zip', pack({ 'model/index.html': 'x', 'model/parts/1.bin': 'y' }));
  await unzip('/temp/a.zip', '/library/model', { liftSingleFolder: true });
  expect(await contentOf('/library/model')).toEqual({ 'index.html': 'x', 'parts/1.bin': 'y' });
});

test.each([
  ['cut off', pack(older).subarray(0, 200)],
  ['out to leave its folder', pack({ 'index.html': '2', '../../session.json': 'stolen' })],
])('an archive that is %s changes nothing', async (_, archive) => {
  emptyBrowserStorage();
  await put('/temp/old.zip', pack(older));
  await unzip('/temp/old.zip', '/library/store/demo');
  await put('/temp/bad.zip', archive);
  await expect(unzip('/temp/bad.zip', '/library/store/demo')).rejects.toThrow();
  expect(await contentOf('/library/store/demo')).toEqual(older);
  // Two levels up from '/library/store/demo' is '/library', where the escaping entry would have
  // landed.
  expect(await exists('/library/session.json')).toBe(false);
});
