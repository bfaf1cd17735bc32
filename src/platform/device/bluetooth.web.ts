import { t } from '#/core/i18n';
import { type BluetoothDevice, type DataPoint, fullUiid, type Scan } from '../internal/bluetooth';
import { type WebCharacteristic, type WebDevice, webBluetooth } from '../internal/webBluetooth';
import { Unavailable } from '../unavailable';

export type { BluetoothDevice, DataPoint, Scan } from '../internal/bluetooth';

/** True: pages may not scan for devices. The browser shows its own list, from which the user picks one. */
export const showsOwnList = true;

/** Devices that the user has picked for this page. */
const pickedDevices = new Map<string, WebDevice>();
const lostListeners = new Set<(id: string) => void>();

/** Browsers reject UUIDs with capital letters. */
const browserUuid = (uuid: string): string => fullUiid(uuid).toLowerCase();

const deviceOf = (id: string): WebDevice => {
  const device = pickedDevices.get(id);
  if (!device?.gatt) throw new Unavailable(t('连接失败'));
  return device;
};

export const start = async (): Promise<void> => undefined;

export const scan = async (_scan: Scan): Promise<() => void> => {
  throw new Unavailable(t('当前浏览器不支持蓝牙'));
};

/**
 * Lets the user choose a device whose name begins with one of `names`, or any device nearby if there are none. Returns
 * null if the user closes the list.
 */
export const chooseDevice = async (names: string[], services: string[]): Promise<BluetoothDevice | null> => {
  const bluetooth = webBluetooth();
  if (!bluetooth) throw new Unavailable(t('当前浏览器不支持蓝牙'));
  const which = names.length ? { filters: names.map((namePrefix) => ({ namePrefix })) } : { acceptAllDevices: true };
  try {
    const device = await bluetooth.requestDevice({ ...which, optionalServices: services.map(browserUuid) });
    if (!pickedDevices.has(device.id)) {
      device.addEventListener('gattserverdisconnected', () => {
        for (const listener of lostListeners) listener(device.id);
      });
    }
    pickedDevices.set(device.id, device);
    return { id: device.id, name: device.name };
  } catch (error) {
    const { name } = error as DOMException;
    // The user has closed the list, or it was empty.
    if (name === 'NotFoundError') return null;
    // Browsers open the list only right after a tap.
    if (name === 'SecurityError') throw new Unavailable(t('请再次点击后选择蓝牙设备'));
    throw error;
  }
};

export const connect = async (id: string): Promise<void> => {
  await deviceOf(id).gatt?.connect();
};

export const disconnect = async (id: string): Promise<void> => {
  pickedDevices.get(id)?.gatt?.disconnect();
};

const open = async (id: string, { service, characteristic }: DataPoint): Promise<WebCharacteristic> => {
  const found = await deviceOf(id).gatt?.getPrimaryService(browserUuid(service));
  if (!found) throw new Unavailable(t('连接失败'));
  return found.getCharacteristic(browserUuid(characteristic));
};

/** Calls `listener` with each value that a connected device sends. Returns the function that unsubscribes. */
export const listen = async (
  id: string,
  point: DataPoint,
  listener: (bytes: number[]) => void,
): Promise<() => void> => {
  const characteristic = await open(id, point);
  const read = () => {
    const { value } = characteristic;
    if (value) listener([...new Uint8Array(value.buffer, value.byteOffset, value.byteLength)]);
  };
  characteristic.addEventListener('characteristicvaluechanged', read);
  await characteristic.startNotifications();
  return () => characteristic.removeEventListener('characteristicvaluechanged', read);
};

export const write = async (id: string, point: DataPoint, bytes: number[]): Promise<void> => {
  await (await open(id, point)).writeValue(new Uint8Array(bytes));
};

/** Calls `listener` with the id of each device that disconnects, whichever side ended the connection. */
export const onDisconnect = async (listener: (id: string) => void): Promise<() => void> => {
  lostListeners.add(listener);
  return () => void lostListeners.delete(listener);
};

/** Browsers tell the user themselves when Bluetooth is switched off. */
export const onSwitch =
  async (_hear: (isOn: boolean) => void): Promise<() => void> =>
  () =>
    undefined;
