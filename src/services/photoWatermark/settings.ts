import { logError } from '#/core/log';
import { storage } from '#/core/session';
import type { WatermarkContent, WatermarkModule } from './api';
import { watermarkContentSetting, watermarkSetting } from './api';
import {
  getWatermarkContentSetting,
  getWatermarkSetting,
  setWatermarkContentSetting,
  setWatermarkSetting,
} from './keptValues';
import { updateShootUser } from './shootUser';
import { hasPhotoWatermark } from './use';

/** Whether the photos of a module have the watermark, and which lines it can contain. */
export interface WatermarkSettingsRecord {
  watermarkSetting: WatermarkModule | null;
  watermarkContentSetting: WatermarkContent[];
}

/** The last loaded settings of a module. They are also used without a network. */
export const getLocalWatermarkSettingInfo = (code?: string | null): WatermarkSettingsRecord => ({
  watermarkSetting: (code && getWatermarkSetting()?.find((module) => module.code === code)) || null,
  watermarkContentSetting: getWatermarkContentSetting() ?? [],
});

/** The lines of a photo's watermark. Empty if the photo has none. */
export const watermarkContents = (settings?: WatermarkSettingsRecord | string | null): WatermarkContent[] => {
  const record = typeof settings === 'string' ? getLocalWatermarkSettingInfo(settings) : settings;
  return record?.watermarkSetting?.opened ? record.watermarkContentSetting.filter(({ opened }) => opened) : [];
};

const updateContents = async () => {
  const tenant = storage.getTenantId();
  const reply = await watermarkContentSetting();
  storage.hasWatermarkSetting = true;
  if (reply?.data && storage.getTenantId() === tenant) setWatermarkContentSetting(reply.data);
};

const updateModules = async () => {
  const tenant = storage.getTenantId();
  const groups = (await watermarkSetting())?.data;
  if (groups && storage.getTenantId() === tenant) {
    setWatermarkSetting(groups.flatMap(({ children }) => children ?? []));
  }
};

/** Loads the settings again. The caller does not wait for them. */
export const updateWatermarkSetting = async (): Promise<void> => {
  if (!hasPhotoWatermark()) return;
  updateContents().catch((error) => logError('watermarkContentSetting  err', error));
  updateModules().catch((error) => logError('watermarkSetting  err', error));
  updateShootUser().catch((error) => logError('err', error));
};
