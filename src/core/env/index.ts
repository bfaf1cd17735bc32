/*
 * Gathers build settings, server addresses, edition checks and file, date and pinyin helpers under
 * one import path. `AppEnv` bundles a part of them into one object, without `buildCode` and the
 * edition checks.
 */
import { DateUtil } from '../date';
import { getMimeType, isDrawing, isPDF, isWord } from '../fileTypes';
import { PinYinUtil } from '../pinyin/pinyin';
import { BASE_CONFIG, BASE_IO_URL, BASE_SHARE_URL, BASE_UPLOAD_URL, BASE_URL, buildCode } from './record';

export { appType, isStandard, isStandardOnly, isStandardV5 } from './editionCode';
export {
  BASE_CONFIG,
  BASE_IO_URL,
  BASE_SHARE_URL,
  BASE_UPLOAD_URL,
  BASE_URL,
  buildCode,
  DateUtil,
  getMimeType,
  isDrawing,
  isPDF,
  isWord,
  PinYinUtil,
};

/** @public */
export const AppEnv = {
  BASE_CONFIG,
  BASE_URL,
  BASE_UPLOAD_URL,
  BASE_IO_URL,
  BASE_SHARE_URL,
  DateUtil,
  PinYinUtil,
  getMimeType,
  isDrawing,
  isPDF,
  isWord,
} as const;
