/*
 * Runs the shared device manager against a mocked Bluetooth platform and checks which numbers
 * reach `BleDataUpdate`. The mocked `listen` keeps each callback with its device id, `tells` sends
 * text to it as bytes, and the subscriber collects the values.
 */
import '#/platform/testing/browserStorage';
import * as bluetooth from '#/platform/device/bluetooth';
import { on } from '#/platform/events';
import { BleInstance } from './BleInstance';
import { covertSupportDeviceDatas } from './configurations';

jest.mock('#/platform/device/bluetooth');

const { connect, disconnect, listen, write } = jest.mocked(bluetooth);
const known = covertSupportDeviceDatas([{ id: 1, extData: { nameReg: '^LD', startData: [1] } }]);

/** The active listeners, with the device of each. */
const listeners = new Map<(bytes: number[]) => void, string>();
const tells = (id: string, text: string) => {
  for (const [hear, device] of listeners) if (device === id) hear([...new TextEncoder().encode(text)]);
};

let readings: unknown[] = [];
on('BleDataUpdate', (reading) => readings.push((reading as { value: number }).value));

beforeEach(async () => {
  for (const mocked of [connect, disconnect, write]) mocked.mockReset().mockResolvedValue(undefined);
  listen.mockImplementation(async (id, _point, hear) => {
    listeners.set(hear, id);
    return () => void listeners.delete(hear);
  });
  // The manager outlives each test, so a device left connected is dropped here. The mocks must
  // resolve by then, because a failed disconnect keeps the connection.
  await BleInstance.disconnectPeripheral();
  readings = [];
});

test('a device that refuses its start command can still measure', async () => {
  write.mockRejectedValueOnce(new Error('busy'));
  await BleInstance.connectPeripheral({ id: 'a', name: 'LD-1' }, known);
  // Without a line break this part is only buffered. The next one completes `1.234 m`, which gives
  // one reading.
  tells('a', '1.2');
  tells('a', '34 m\n');
  expect(readings).toEqual([1.234]);
});

test('if a device fails to disconnect, its readings are ignored after the next one is connected', async () => {
  await BleInstance.connectPeripheral({ id: 'a', name: 'LD-1' }, known);
  // Rejects when `b` replaces `a`.
  disconnect.mockRejectedValueOnce(new Error('busy'));
  await BleInstance.connectPeripheral({ id: 'b', name: 'LD-2' }, known);
  tells('a', '1 m\n');
  tells('b', '2 m\n');
  expect(readings).toEqual([2]);
});
