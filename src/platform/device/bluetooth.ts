import { hasServicesEnabledAsync } from 'expo-location';
import { type EventSubscription, Platform, TurboModuleRegistry } from 'react-native';
import { t } from '#/core/i18n';
import type { BluetoothDevice, DataPoint, Scan } from '../internal/bluetooth';
import { withTimeout } from '../internal/withTimeout';
import { Unavailable } from '../unavailable';
import { request } from './permissions';

type BleManager = typeof import('react-native-ble-manager').default;

export type { BluetoothDevice, DataPoint, Scan } from '../internal/bluetooth';

/** False: the client searches for devices itself. Browsers show a list of their own. */
export const showsOwnList = false;

/** Some devices answer in the wrong order if the next request comes too soon. */
const pause = (time: number) => new Promise<void>((done) => setTimeout(done, time));
const MOMENT = 200;

/** iPhones wait forever for a device that is switched off, which would block connecting to any other device. */
const LONGEST_CALL = 15_000;

/** Before Android 12, a Bluetooth scan requires the location permission, because it can reveal where the user is. */
const needsPlace = Platform.OS === 'android' && Number(Platform.Version) < 31;
const refusalOnAndroid = () =>
  needsPlace ? t('需要允许位置权限才可以正常搜索使用蓝牙设备') : t('需要允许附近设备权限才可以正常搜索使用蓝牙设备');
const refusal = Platform.OS === 'android' ? refusalOnAndroid() : t('请在系统设置中允许使用蓝牙后重试');

const load = async (): Promise<BleManager> => {
  // The package throws on import if its native part is missing.
  if (!TurboModuleRegistry.get('BleManager')) throw new Unavailable(t('当前设备不支持蓝牙'));
  if (!(await request('bluetooth', { title: t('蓝牙权限申请'), message: refusal }))) throw new Unavailable(refusal);
  return (await import('react-native-ble-manager')).default;
};

let manager: Promise<BleManager> | undefined;

/** Opens Bluetooth once and asks the user for permission. After a failure, the next call tries again. */
export const start = (): Promise<void> => {
  manager ??= load()
    .then(async (opened) => {
      await opened.start({ showAlert: false });
      return opened;
    })
    .catch((error) => {
      manager = undefined;
      throw error;
    });
  return manager.then(() => undefined);
};

const opened = async (): Promise<BleManager> => {
  await start();
  return manager as Promise<BleManager>;
};

/** iPhones ask the user when Bluetooth is opened, and know its state only after the user has answered. */
const stateOf = (device: BleManager) =>
  new Promise<string>((resolve) => {
    const onState = (state: string) => {
      if (state === 'unknown' || state === 'resetting') return;
      changes.remove();
      resolve(state);
    };
    const changes = device.onDidUpdateState(({ state }) => onState(state));
    void device.checkState().then(onState);
  });

/** Searches for devices until the returned function is called or the time is over. */
export const scan = async ({ seconds, onFound, onEnd }: Scan): Promise<() => void> => {
  const device = await opened();
  // Check the state first: neither system reports why a scan cannot run.
  const state = await stateOf(device);
  if (state === 'off') throw new Unavailable(t('蓝牙未开启'));
  if (state === 'unauthorized') throw new Unavailable(refusal);
  if (needsPlace && !(await hasServicesEnabledAsync())) throw new Unavailable(t('请先打开定位服务'));
  let subscriptions: EventSubscription[] = [device.onDiscoverPeripheral(onFound)];
  const end = () => {
    if (subscriptions.length === 0) return;
    for (const one of subscriptions) one.remove();
    subscriptions = [];
    onEnd();
  };
  subscriptions.push(device.onStopScan(end));
  try {
    await device.scan({ seconds, allowDuplicates: false });
  } catch (error) {
    end();
    throw error;
  }
  return () => {
    if (subscriptions.length === 0) return;
    end();
    device.stopScan().catch((error) => console.debug('The search for devices goes on', error));
  };
};

/** Phones have no system dialog for choosing a device, so the client shows its own list. */
export const chooseDevice = async (_names: string[], _services: string[]): Promise<BluetoothDevice | null> => {
  throw new Unavailable(t('当前设备不支持蓝牙'));
};

export const connect = async (id: string): Promise<void> => {
  const device = await opened();
  await withTimeout(LONGEST_CALL, device.connect(id), t('连接超时'));
  await pause(MOMENT);
};

export const disconnect = async (id: string): Promise<void> => {
  const device = await opened();
  // Without `force`, Android waits until the device agrees, and no other client can connect to it meanwhile.
  await device.disconnect(id, true);
};

/** Calls `listener` with each value that a connected device sends. Returns the function that unsubscribes. */
export const listen = async (
  id: string,
  { service, characteristic }: DataPoint,
  listener: (bytes: number[]) => void,
): Promise<() => void> => {
  const device = await opened();
  await device.retrieveServices(id);
  await pause(MOMENT);
  // Some devices keep sending to an earlier subscription, so end that one first.
  await device
    .stopNotification(id, service, characteristic)
    .catch((error) => console.debug('Nobody was listening', error));
  const subscription = device.onDidUpdateValueForCharacteristic(({ peripheral, value }) => {
    if (peripheral === id) listener(value);
  });
  try {
    await device.startNotification(id, service, characteristic);
  } catch (error) {
    subscription.remove();
    throw error;
  }
  return () => subscription.remove();
};

/** Some devices accept only writes that need no response, so fall back to those. */
export const write = async (id: string, { service, characteristic }: DataPoint, bytes: number[]): Promise<void> => {
  const device = await opened();
  await device
    .write(id, service, characteristic, bytes)
    .catch(() => device.writeWithoutResponse(id, service, characteristic, bytes));
};

/** Calls `listener` with the id of each device that disconnects, whichever side ended the connection. */
export const onDisconnect = async (listener: (id: string) => void): Promise<() => void> => {
  const subscription = (await opened()).onDisconnectPeripheral(({ peripheral }) => listener(peripheral));
  return () => subscription.remove();
};

/** Calls `listener` with the current state and after each change: whether Bluetooth is switched on. */
export const onSwitch = async (listener: (isOn: boolean) => void): Promise<() => void> => {
  const device = await opened();
  const subscription = device.onDidUpdateState(({ state }) => {
    if (state === 'on' || state === 'off') listener(state === 'on');
  });
  await device.checkState();
  return () => subscription.remove();
};
