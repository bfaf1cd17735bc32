import { useEffect, useRef, useState } from 'react';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type BluetoothDevice, scan } from '#/platform/device/bluetooth';
import { Unavailable } from '#/platform/unavailable';
import { type DeviceConfiguration, findDeviceDatas, loadDevices } from '#/services/measuringDevices';

/** Who opens the list wants to go on; who asks again is still switching his device on. */
const FIRST = 20;
const AGAIN = 60;

interface Found {
  known?: DeviceConfiguration[];
  /** Those that the client can read, in the order in which they were heard. */
  devices: BluetoothDevice[];
  /** Who was heard last, so that the user sees that something happens. */
  heard: string;
  isScanning: boolean;
  problem?: string;
}

const nothing: Found = { devices: [], heard: '', isScanning: false };

const withDevice = (devices: BluetoothDevice[], device: BluetoothDevice): BluetoothDevice[] =>
  devices.some(({ id }) => id === device.id) ? devices : [...devices, device];

/** Looks for devices that the tenant may use, for as long as the list is open. */
export function useNearbyDevices(types?: string[]) {
  const [found, setFound] = useState(nothing);
  /** Ends the present search. */
  const stop = useRef<() => void>(() => undefined);
  const change = (part: Partial<Found>) => setFound((now) => ({ ...now, ...part }));

  const look = async (known: DeviceConfiguration[], seconds: number, isWanted: () => boolean) => {
    let isFirst = true;
    const onFound = (device: BluetoothDevice) => {
      const { name } = device;
      if (!name || !isWanted()) return;
      if (findDeviceDatas(name, known).length === 0) return change({ heard: name });
      // Those of the search before stay until then.
      const isNew = isFirst;
      isFirst = false;
      setFound((now) => ({ ...now, heard: name, devices: withDevice(isNew ? [] : now.devices, device) }));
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

  // biome-ignore lint/correctness/useExhaustiveDependencies: it begins with the list
  useEffect(() => {
    void search(FIRST);
    return () => stop.current();
  }, []);
  return { ...found, refresh: () => void search(AGAIN), stop: () => stop.current() };
}
