import { getDay } from '#/core/date';
import { LocalDataCache } from '#/core/kept/localDataCache';
import { storage } from '#/core/session';
import { presentPlace } from '../tenant/place';
import {
  getWatermarkAddress,
  getWatermarkShootUser,
  getWatermarkWeather,
  setWatermarkAddress,
  setWatermarkShootUser,
  setWatermarkWeather,
} from './keptValues';

export type KeptText = 'shootUser' | 'weather' | 'address';

const stores = {
  shootUser: { get: getWatermarkShootUser, set: setWatermarkShootUser },
  weather: { get: getWatermarkWeather, set: setWatermarkWeather },
  address: { get: getWatermarkAddress, set: setWatermarkAddress },
};

const originsKey = 'watermarkOrigins';
const origins = () => LocalDataCache.getData<Partial<Record<KeptText, string>>>(originsKey, {});

/**
 * The project for which a text is valid, and except for the photographer also the day. The store itself belongs to one
 * user in one tenant.
 */
export const currentOrigin = (text: KeptText): string =>
  text === 'shootUser' ? storage.loadProject() : `${storage.loadProject()} ${getDay()}`;

/** Photos are evidence, so a text from another day or project must not appear on them. */
export const readText = (text: KeptText): string =>
  origins()[text] === currentOrigin(text) ? (stores[text].get() ?? '') : '';

/** Returns a function that keeps the text once it is found, unless the user, tenant or project has changed since. */
export const searchText = (text: KeptText): ((found: string) => void) => {
  const { isPresent } = presentPlace();
  const origin = currentOrigin(text);
  return (found) => {
    if (!isPresent()) return;
    stores[text].set(found);
    LocalDataCache.setData(originsKey, { ...origins(), [text]: origin });
  };
};
