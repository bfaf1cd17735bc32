/*
 * Keeps the watermark settings and texts in the local cache, with a pair of functions for each key
 * and null as the default value.
 */
import { LocalDataCache } from '#/core/kept/localDataCache';
import type { WatermarkContent, WatermarkModule } from './api';

const tenantValue = <T>(key: string, defaultValue: T) => ({
  set: (value: T) => LocalDataCache.setData(key, value),
  get: () => LocalDataCache.getData(key, defaultValue),
});

/**
 * The type is written out, because null alone would not tell the compiler what else can be stored.
 */
export const { set: setWatermarkSetting, get: getWatermarkSetting } = tenantValue<WatermarkModule[] | null>(
  'watermarkSetting',
  null,
);
export const { set: setWatermarkContentSetting, get: getWatermarkContentSetting } = tenantValue<
  WatermarkContent[] | null
>('watermarkContentSetting', null);
/**
 * This is the bare text. Its project is recorded separately, so read it through `readText`.
 */
export const { set: setWatermarkShootUser, get: getWatermarkShootUser } = tenantValue<string | null>(
  'watermarkShootUser',
  null,
);
export const { set: setWatermarkWeather, get: getWatermarkWeather } = tenantValue<string | null>(
  'watermarkWeather',
  null,
);
export const { set: setWatermarkAddress, get: getWatermarkAddress } = tenantValue<string | null>(
  'watermarkAddress',
  null,
);
