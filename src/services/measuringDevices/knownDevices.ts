import { LocalDataCache } from '#/core/kept/localDataCache';
import { isUnanswered } from '#/transport/RequestError';
import { requireList } from '#/transport/request';
import { loadValidDevice, type SupportedDevice } from '../appModules';
import { covertSupportDeviceDatas, type DeviceConfiguration } from './configurations';

/**
 * The device models that the tenant may use, of these types or of all. Without a network, the last known ones are
 * returned, because measuring needs no network.
 */
export const loadDevices = async (codes: string[] = []): Promise<DeviceConfiguration[]> => {
  const key = `measuringDevices_${codes.join()}`;
  try {
    const records = requireList(await loadValidDevice({ codes }));
    LocalDataCache.setData(key, records);
    return covertSupportDeviceDatas(records);
  } catch (error) {
    const known = LocalDataCache.getData<SupportedDevice[] | null>(key, null);
    if (known && isUnanswered(error)) return covertSupportDeviceDatas(known);
    throw error;
  }
};
