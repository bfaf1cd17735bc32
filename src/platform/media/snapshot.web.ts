import type { RefObject } from 'react';
import type { View } from 'react-native';
import { t } from '#/core/i18n';
import { storeCanvas } from '../internal/media/canvas';

/** Pixels per point, as on a phone, so that a mark stays sharp on a photo. */
const SCALE = 3;

/** Renders a view into a PNG file, including its transparency, and returns the path. */
export const snapshot = async (view: RefObject<View | null>): Promise<string> => {
  const element = view.current as unknown as HTMLElement | null;
  if (!element) throw new Error(t('截图失败'));
  const { default: draw } = await import('html2canvas');
  return storeCanvas(await draw(element, { backgroundColor: null, scale: SCALE, logging: false }), 'png');
};
