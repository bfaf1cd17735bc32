import { getDay } from '#/core/date';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { currentPosition, mayLocate } from '#/platform/device/location';
import { Unavailable } from '#/platform/unavailable';
import { convertLocation, getAdcode, getWeatherInfo } from '../siteRecords/weather';
import { currentOrigin, type KeptText, readText, searchText } from './texts';
import { hasPhotoWatermark } from './use';

const RENEWAL = 600_000;

const placeText = (longitude: number, latitude: number) => `${longitude.toFixed(6)},${latitude.toFixed(6)}`;

/** A place that the map does not know has no area code. */
const findPlace = async (location: string) => {
  const place = (await getAdcode({ location }))?.data?.regeocode;
  return place?.addressComponent?.adcode ? place : undefined;
};

const findAddress = async (location: string): Promise<string | undefined> => {
  const onMap = (await convertLocation({ location }))?.data?.locations;
  if (!onMap) return undefined;
  const [longitude = 0, latitude = 0] = onMap.split(',').map(Number);
  return (await findPlace(placeText(longitude, latitude)))?.formatted_address;
};

const findWeather = async (location: string): Promise<string | undefined> => {
  const adcode = (await findPlace(location))?.addressComponent?.adcode;
  if (!adcode) return undefined;
  const casts = (await getWeatherInfo({ adcode }))?.data?.forecasts?.[0]?.casts;
  const today = casts?.find(({ date }) => date === getDay());
  return today && `${today.dayweather}  ${today.nighttemp} - ${today.daytemp} ℃`;
};

/** Returns whether the text was found. */
const update = async (text: KeptText, search: Promise<string | undefined>): Promise<boolean> => {
  const keep = searchText(text);
  try {
    const found = await search;
    if (found) keep(found);
    return Boolean(found);
  } catch (error) {
    logError(text === 'address' ? '逆地理编码 err' : '获取天气信息 err', error);
    return false;
  }
};

const currentOwner = () => [storage.getUserId(), storage.getTenantId(), currentOrigin('address')].join();

/** The last refresh that found both texts. */
let last = { owner: '', time: 0, location: '' };

/**
 * Updates the address and the weather at the device's position, at most every ten minutes. Rejects if the position
 * cannot be read. If the server does not return both texts, they are requested again the next time.
 */
export const updateAddressAndWeather = async (): Promise<void> => {
  if (!hasPhotoWatermark() || !(await mayLocate())) return;
  const [owner, time] = [currentOwner(), Date.now()];
  const isKnown = () => last.owner === owner && Boolean(readText('address') && readText('weather'));
  if (isKnown() && time - last.time < RENEWAL) return;
  if (isWebClient()) throw new Unavailable('web版本不支持定位');
  const { longitude, latitude } = await currentPosition();
  const location = placeText(longitude, latitude);
  if (!isKnown() || location !== last.location) {
    const searches = [update('address', findAddress(location)), update('weather', findWeather(location))];
    if ((await Promise.all(searches)).includes(false)) return;
  }
  last = { owner, time, location };
};
