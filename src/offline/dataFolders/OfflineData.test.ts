/*
 * Simulates two windows as two copies of the store module joined by a fake channel, and checks
 * that a change in either discards what the first has extracted.
 */
import '#/platform/testing/browserStorage';

interface Channel {
  onmessage: ((event: { data: unknown }) => void) | null;
  postMessage(data: unknown): void;
}

const mockChannels: Channel[] = [];
jest.mock('#/platform/window/otherWindows', () => ({
  otherWindows: () => {
    const own: Channel = {
      onmessage: null,
      postMessage: (data) => {
        for (const other of mockChannels) if (other !== own) other.onmessage?.({ data });
      },
    };
    mockChannels.push(own);
    return own;
  },
}));

const openWindow = () => {
  // A fresh module has its own map of extracts, while `mockChannels` outlives the reset and
  // connects the copies.
  jest.resetModules();
  const { OfflineTaskData } = require('.') as typeof import('.');
  return OfflineTaskData('/owner');
};

test('what was extracted from an entry stays in memory until any window changes the entry', async () => {
  const [first, second] = [openWindow(), openWindow()];
  const read = jest.fn((data: unknown) => data);
  const extracted = () => first.extract('bill', read);
  await first.saveData('bill', 1);
  expect([await extracted(), await extracted()]).toEqual([1, 1]);
  expect(read).toHaveBeenCalledTimes(1);
  await first.saveData('bill', 2);
  expect(await extracted()).toBe(2);
  await second.saveData('bill', 3);
  expect(await extracted()).toBe(3);
  // Without a name, the posted place is `/owner/taskData/`, a prefix that matches the extract of
  // `bill`.
  await second.clearCache();
  expect(await extracted()).toBeUndefined();
});
