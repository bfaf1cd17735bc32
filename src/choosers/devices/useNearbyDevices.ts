import { useEffect, useRef, useState } from 'react';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type BluetoothDevice, scan } from '#/platform/device/bluetooth';
import { Unavailable } from '#/platform/unavailable';
import { type DeviceConfiguration, findDeviceDatas, loadDevices } from '#/services/measuringDevices';

/**
 * Seconds for a search. The first one is short, so that the user can continue. The user who searches again may still be
 * switching on the device.
 */
const FIRST = 20;
const AGAIN = 60;

interface Found {
  known?: DeviceConfiguration[];
  /** The devices that the client can read, in the order in which they were found. */
  devices: BluetoothDevice[];
  /** Name of the device that was found last, shown to the user as a sign of progress. */
  lastFound: string;
  isScanning: boolean;
  problem?: string;
}

const nothing: Found = { devices: [], lastFound: '', isScanning: false };

const withDevice = (devices: BluetoothDevice[], device: BluetoothDevice): BluetoothDevice[] =>
  devices.some(({ id }) => id === device.id) ? devices : [...devices, device];

/** Searches for devices that the tenant may use, as long as the list is open. */
export function useNearbyDevices(types?: string[]) {
  const [found, setFound] = useState(nothing);
  /** Ends the current search. */
  const stop = useRef<() => void>(() => undefined);
  const change = (part: Partial<Found>) => setFound((now) => ({ ...now, ...part }));

  const look = async (known: DeviceConfiguration[], seconds: number, isWanted: () => boolean) => {
    let isFirst = true;
    const onFound = (device: BluetoothDevice) => {
      const { name } = device;
      if (!name || !isWanted()) return;
      if (findDeviceDatas(name, known).length === 0) return change({ lastFound: name });
      // Keep the results of the previous search until the first new one.
      const isNew = isFirst;
      isFirst = false;
      setFound((now) => ({ ...now, lastFound: name, devices: withDevice(isNew ? [] : now.devices, device) }));
    };
    change({ known, isScanning: true });
    const onEnd = () => isWanted() && change({ isScanning: false });
    const end = await scan({ seconds, onFound, onEnd }).catch((error) => {
      logError('looking for devices', error);
      if (isWanted()) change({ isScanning: false, problem: error instanceof Unavailable ? error.message : undefined });
      return () => undefined;
    });
    if (isWanted()) stop.current = end;
    else end();
  };

  const search = async (seconds: number) => {
    stop.current();
    let wanted = true;
    const isWanted = () => wanted;
    stop.current = () => {
      wanted = false;
    };
    setFound(({ devices }) => ({ ...nothing, devices }));
    try {
      const known = await loadDevices(types);
      if (!wanted) return;
      if (known.length) await look(known, seconds, isWanted);
      else change({ known, problem: t('未授权，请联系后台管理员！') });
    } catch (error) {
      logError('devices nearby', error);
      if (wanted) change({ known: [], isScanning: false, problem: t('获取可用设备列表失败') });
    }
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: starts once, when the list opens
  useEffect(() => {
    void search(FIRST);
    return () => stop.current();
  }, []);
  return { ...found, refresh: () => void search(AGAIN), stop: () => stop.current() };
}
