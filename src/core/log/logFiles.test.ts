/*
 * Writes log entries under a fake clock and checks how `writeLog` queues them, formats them and
 * picks the file by day and size.
 */
import '#/platform/testing/browserStorage';
import { readFile, stat, writeFile } from '#/platform/storage/files';
import { logFolder, writeLog } from './logFiles';

const file = (name: string) => `${logFolder}/${name}`;

test('writes entries in order to the file of their day, and starts a new file when one is full', async () => {
  // Months count from 0, so 2 is March and the file name has a 3.
  jest.useFakeTimers({ now: new Date(2024, 2, 7, 9, 5, 3), doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] });
  await Promise.all([writeLog(['一', 2]), writeLog([new Error('broken')]), writeLog([{ id: 1 }])]);
  const entries = (await readFile(file('2024-3-7_0.log'), 'utf8')).split('\r\n9:5:3 ');
  expect(entries).toEqual(['9:5:3 一\r\n2', expect.stringMatching(/"message":"broken"/), '{"id":1}']);

  // One byte over the limit. A file of exactly 5 MiB would still be appended to.
  await writeFile(file('2024-3-7_0.log'), 'x'.repeat(5 * 1024 * 1024 + 1), 'utf8');
  await writeLog(['next']);
  expect(await readFile(file('2024-3-7_1.log'), 'utf8')).toBe('9:5:3 next');

  // The new day resets the index from 1 to 0.
  jest.setSystemTime(new Date(2024, 2, 8));
  await writeLog(['tomorrow']);
  expect((await stat(file('2024-3-8_0.log'))).size).toBeGreaterThan(0);
});
