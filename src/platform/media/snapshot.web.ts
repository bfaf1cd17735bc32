import type { RefObject } from 'react';
import type { View } from 'react-native';
import { t } from '#/core/i18n';
import { storeCanvas } from '../internal/media/canvas';

/** As many pixels a point as a phone has, so that a mark stays sharp on a photo. */
const SCALE = 3;

/** Draws a view as it stands into a PNG file, transparent where the view is, and gives the file's path. */
export const snapshot = async (view: RefObject<View | null>): Promise<string> => {
  const element = view.current as unknown as HTMLElement | null;
  if (!element) throw new Error(t('截图失败'));
  const { default: draw } = await import('html2canvas');
  return storeCanvas(await draw(element, { backgroundColor: null, scale: SCALE, logging: false }), 'png');
};
