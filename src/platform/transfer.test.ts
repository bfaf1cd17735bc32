/*
 * Runs the phone's download code in Node. A mock of Expo's file system maps `file:` URLs to a real
 * temporary folder, which is deleted at the end. Its download writes a web page and answers with
 * status 200, so only the content type tells that this is not the requested file.
 */
import { existsSync, mkdirSync, mkdtempSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { fileURLToPath } from 'node:url';

const root = mkdtempSync(`${tmpdir()}/phone`);
afterAll(() => rmSync(root, { recursive: true }));

const mockDisk = {
  documentDirectory: `file://${root}/documents/`,
  cacheDirectory: `file://${root}/caches/`,
  FileSystemSessionType: {},
  getInfoAsync: async (uri: string) => {
    const path = fileURLToPath(uri);
    return existsSync(path) ? { exists: true, isDirectory: false, size: statSync(path).size } : { exists: false };
  },
  makeDirectoryAsync: async (uri: string) => mkdirSync(fileURLToPath(uri), { recursive: true }),
  // `force` accepts a missing file, as the `idempotent` option does on phones.
  deleteAsync: async (uri: string) => rmSync(fileURLToPath(uri), { force: true }),
  moveAsync: async () => undefined,
  createDownloadResumable: (_url: string, uri: string) => ({
    downloadAsync: async () => {
      writeFileSync(fileURLToPath(uri), '<html>');
      // Android returns no `mimeType`, although the package declares it.
      return { status: 200, headers: { 'Content-Type': 'text/html; charset=utf-8' }, uri };
    },
  }),
};
// Jest moves this call above the imports, and lets the factory use outer variables only if their
// names begin with "mock". The factory first runs at the `require` in the test, when `mockDisk`
// has its value.
jest.mock('expo-file-system/legacy', () => mockDisk);

test('Android does not store the login page of a public Wi-Fi in place of a drawing', async () => {
  // The phone's version of the module. The other tests use the browser's.
  const { download }: typeof import('./transfer') = require('./transfer.ts');
  const { done } = download({ url: 'http://site.example/file/7', path: `${root}/documents/plan.pdf` });
  await expect(done).rejects.toThrow('下载失败');
});
