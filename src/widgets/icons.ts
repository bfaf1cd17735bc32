import type { ImageSourcePropType } from 'react-native';
import { iconTable } from './iconTable';

/**
 * The picture of an icon name as menus and settings give it, with or without ".png"; an address is shown as it is.
 * A name without a picture gives the fallback, or nothing, so that a second name can be tried.
 */
export function loadIcon(name: string | null | undefined, fallback?: ImageSourcePropType) {
  if (!name) return fallback;
  if (name.includes('://')) return { uri: name };
  return iconTable[name.replace(/\.png$/, '')] ?? fallback;
}
