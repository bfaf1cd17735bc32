import { getDay } from '#/core/date';
import { LocalDataCache } from '#/core/kept/localDataCache';
import { storage } from '#/core/session';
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

/** `origin` is the one from the moment when the search for the text began. */
export const keepText = (text: KeptText, value: string, origin: string): void => {
  stores[text].set(value);
  LocalDataCache.setData(originsKey, { ...origins(), [text]: origin });
};
