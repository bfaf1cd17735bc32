/*
 * Checks how `usable` sorts chosen files by a problem function, with plain strings standing in for
 * files.
 */
import '#/platform/testing/browserStorage';
import { usable } from '../internal/media/pickedFile';

test('keeps the usable ones of several chosen files and reports those that were left out', async () => {
  const problemOf = (name: string) => (name.startsWith('bad') ? `${name}是空文件` : undefined);
  const tell = jest.fn();
  expect(await usable(['a', 'bad', 'b'], problemOf, tell)).toEqual(['a', 'b']);
  expect(tell).toHaveBeenCalledWith('bad是空文件');
  await expect(usable(['bad', 'bad2'], problemOf, tell)).rejects.toThrow('bad是空文件，bad2是空文件');
  // Choosing nothing is no error; only a choice of which nothing is left rejects.
  expect(await usable([], problemOf, tell)).toEqual([]);
});
