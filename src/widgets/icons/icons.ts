import type { ImageSourcePropType } from 'react-native';
import { AppTheme } from '#/core/theme';
import { iconTable } from './iconTable';

type Name = string | null | undefined;

const withoutEnding = (name: string) => name.replace(/\.png$/, '');

/**
 * Finds the picture for an icon name from menus or settings, with or without ".png". An address is used unchanged. For
 * an unknown name, returns the fallback or undefined, so that callers can try another name.
 */
export function loadIcon(name: Name, fallback?: ImageSourcePropType): ImageSourcePropType | undefined {
  if (!name) return fallback;
  if (name.includes('://')) return { uri: name };
  return iconTable[withoutEnding(name)] ?? fallback;
}

interface IconParts {
  icon?: string;
  iconFamily?: string;
}

/** The client's name for an icon that web pages and menus name in two parts, such as "share" and "wechat". */
export const convertIcon = ({ icon, iconFamily }: IconParts): string | undefined => {
  if (!icon) return undefined;
  const whole = iconFamily ? [`${iconFamily}_${icon}`, `icon_${iconFamily}_${icon}`] : [];
  return [...whole, icon, `icon_${icon}`].find((name) => loadIcon(name));
};

/** Like `loadIcon`. With `useMapping`, it prefers the version of the tenant's theme. */
export function loadIconV5(name: Name, fallback?: ImageSourcePropType, useMapping = true) {
  const themed = useMapping && name && AppTheme.themeConfig.themeIcons?.[`${withoutEnding(name)}.png`];
  return loadIcon(themed || name, fallback);
}
