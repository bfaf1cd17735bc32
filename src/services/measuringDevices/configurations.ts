/*
 * Turns the device records of the server into configurations by which a device is recognised,
 * addressed and read. Each record gets its parsed settings, defaults for what they lack, a name
 * matcher and a converter, and `findDeviceDatas` then filters by the matcher. Unreadable settings
 * or an invalid pattern affect only their own record, so the other models stay usable.
 */
import { logError } from '#/core/log';
import { readSettings } from '#/core/readSettings';
import type { DataPoint } from '#/platform/device/bluetooth';
import type { SupportedDevice } from '../appModules/api';
import { type Converter, converters } from './readings';

interface DeviceSettings {
  serviceUUID?: string;
  characteristicUUID?: string;
  convertType?: string;
  /** The pattern that the device's name has to match. */
  nameReg?: string;
  /** Sent after connecting, and before disconnecting. */
  startData?: number[];
  endData?: number[];
  unit?: string;
}

export interface DeviceConfiguration extends DeviceSettings {
  name: string;
  description: string;
  point: DataPoint;
  /**
   * An unknown type falls back to the `*` converter. Only own keys count, so a type such as
   * `toString` does not find an inherited function.
   */
  convertData: Converter;
  matchFunc: (name: string) => boolean;
  /**
   * The server's record, with its `extData` replaced by the parsed settings.
   */
  deviceConfig: SupportedDevice;
}

const settingsOf = ({ extData, deviceModel }: SupportedDevice): DeviceSettings => {
  try {
    return readSettings(typeof extData === 'string' && extData ? JSON.parse(extData) : extData);
  } catch (error) {
    logError(`settings of ${deviceModel}`, error);
    return {};
  }
};

const matcher = (nameReg: string | undefined, code: string | undefined) => {
  // Without a pattern, the name must equal the code exactly, while a pattern ignores case: `^LD`
  // accepts `ld520` but not `XLD`.
  if (!nameReg) return (name: string) => name === code;
  try {
    const pattern = new RegExp(nameReg, 'i');
    return (name: string) => pattern.test(name);
  } catch {
    // An invalid pattern matches no device.
    return () => false;
  }
};

export const covertSupportDeviceDatas = (records: SupportedDevice[] = []): DeviceConfiguration[] =>
  records.map((record) => {
    const settings = settingsOf(record);
    const { serviceUUID = 'FFE0', characteristicUUID = 'FFE1', convertType = '*', nameReg } = settings;
    return {
      name: record.deviceModel || '默认设备',
      description: record.deviceDescription || '默认设备',
      ...settings,
      point: { service: serviceUUID, characteristic: characteristicUUID },
      convertData: (Object.hasOwn(converters, convertType) && converters[convertType]) || converters['*']!,
      matchFunc: matcher(nameReg, record.deviceModelCode),
      deviceConfig: { ...record, extData: settings },
    };
  });

/** The models that match the name of a device. */
export const findDeviceDatas = (
  name: string | null | undefined,
  known: DeviceConfiguration[],
): DeviceConfiguration[] => (name ? known.filter(({ matchFunc }) => matchFunc(name)) : []);
