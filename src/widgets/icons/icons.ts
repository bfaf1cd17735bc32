import type { ImageSourcePropType } from 'react-native';
import { AppTheme } from '#/core/theme';
import { iconTable } from './iconTable';

type Name = string | null | undefined;

const withoutEnding = (name: string) => name.replace(/\.png$/, '');

/**
 * The picture of an icon name as menus and settings give it, with or without ".png"; an address is shown as it is.
 * A name without a picture gives the fallback, or nothing, so that a second name can be tried.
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

/** The name under which the client has an icon that web pages and menus name in parts, as "share" and "wechat". */
export const convertIcon = ({ icon, iconFamily }: IconParts): string | undefined => {
  if (!icon) return undefined;
  const whole = iconFamily ? [`${iconFamily}_${icon}`, `icon_${iconFamily}_${icon}`] : [];
  return [...whole, icon, `icon_${icon}`].find((name) => loadIcon(name));
};

/** Like `loadIcon`; with `useMapping` in the version that the tenant's theme has of it. */
export function loadIconV5(name: Name, fallback?: ImageSourcePropType, useMapping = true) {
  const themed = useMapping && name && AppTheme.themeConfig.themeIcons?.[`${withoutEnding(name)}.png`];
  return loadIcon(themed || name, fallback);
}
