import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import type { WatermarkContent } from './api';
import { shootUser } from './shootUser';
import { readText } from './texts';

const contents = {
  project_name: { label: '', text: () => storage.loadCurrentProjectName() },
  shoot_time: { label: '拍摄时间：', text: () => formatDate(new Date(), 'yyyy/MM/dd hh:mm') },
  shoot_user: { label: '拍摄人：', text: shootUser },
  weather: { label: '天气：', text: () => readText('weather') },
  shoot_address: { label: '地点：', text: () => readText('address') },
};

export type WatermarkCode = keyof typeof contents;

/** Texts of the page that opens the camera. They replace the client's own. */
export type WatermarkData = Partial<Record<WatermarkCode, string>>;

export interface WatermarkRow {
  code: WatermarkCode;
  label: string;
  text: string;
}

/** The current lines of a watermark, always in the same order. A given text appears even if its line is off. */
export const watermarkRows = (items: readonly WatermarkContent[], data: WatermarkData = {}): WatermarkRow[] =>
  (Object.keys(contents) as WatermarkCode[]).flatMap((code) => {
    const given = data[code];
    if (!given && !items.some((item) => item.code === code && item.opened)) return [];
    const { label, text } = contents[code];
    return [{ code, label: label && t(label), text: given || text() }];
  });
