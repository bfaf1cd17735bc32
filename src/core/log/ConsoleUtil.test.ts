/*
 * Runs the console capture against a mocked console, first without and then with debug mode. The
 * steps share `globalThis`, so their order matters.
 */
import '#/platform/testing/browserStorage';
import { exists, readDir, readFile } from '#/platform/storage/files';
import { ConsoleUtil } from './ConsoleUtil';
import { logFolder } from './logFiles';

test('the captured console passes on problems only; in debug mode it passes on everything and writes a file', async () => {
  const before = globalThis.console;
  const system = { ...before, log: jest.fn(), error: jest.fn() };
  globalThis.console = system;
  ConsoleUtil.initConsole();
  // The second call must return early, or the capture would wrap itself.
  ConsoleUtil.initConsole();

  console.log('dropped');
  console.error('failed', 7);
  expect(system.log).not.toHaveBeenCalled();
  // `toJson` puts "0" before "message" because integer keys come first in JavaScript objects.
  expect(system.error.mock.calls).toEqual([['rnlogError', '{"0":7,"message":"failed"}']]);

  Object.assign(globalThis, { debugMode: true });
  console.log('kept');
  expect(system.log.mock.calls).toEqual([['kept']]);
  const files = async () => ((await exists(logFolder)) ? readDir(logFolder) : []);
  // `console.log` does not wait for `writeLog`, so poll until the file appears.
  while (!(await files()).length) await new Promise((resolve) => setTimeout(resolve, 5));
  const [file] = await files();
  expect(await readFile(`${logFolder}/${file?.name}`, 'utf8')).toMatch(/^\d+:\d+:\d+ kept$/);
  globalThis.console = before;
});
