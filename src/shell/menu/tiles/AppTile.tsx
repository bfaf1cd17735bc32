import { type GestureResponderEvent, PixelRatio, StyleSheet } from 'react-native';
import { AppTheme } from '#/core/theme';
import { SectionItemSortViewV5, SectionItemViewV5 } from '#/widgets/menuItems/SectionItemViewV5';
import type { MenuEntry } from '../menuTypes';
import { tileIcon } from './tileLayout';

interface FaceProps {
  item: MenuEntry;
  width: number;
  /** For apps without an icon, unless the theme has its own default. */
  defaultIcon?: string;
}

const look = ({ item, width, defaultIcon = 'icon5_default_lan_se' }: FaceProps) => {
  const { titleStyle, defaultIcon: themed } = AppTheme.themeConfig;
  const iconDefault = themed?.icon ?? defaultIcon;
  return {
    item,
    iconDefault,
    title: item.name,
    icon: item.icon || iconDefault,
    numberOfLines: 1,
    iconStyle: [styles.icon, tileIcon(item.icon)],
    titleStyle: [styles.title, { width }, titleStyle],
    style: { width },
  };
};

interface Props extends FaceProps {
  onPress: () => void;
  onLongPress?: (event: GestureResponderEvent) => void;
}

/** An app on a home page. With large fonts, names get a second line, because they would be cut too early. */
export const AppTile = ({ onPress, onLongPress, ...face }: Props) => (
  <SectionItemViewV5
    {...look(face)}
    numberOfLines={PixelRatio.getFontScale() > 1 ? 2 : 1}
    onPress={onPress}
    onLongPress={onLongPress}
  />
);

/** The same for views that handle touches themselves. A flag marks it as movable. */
export const AppTileFace = ({ flag = '', ...face }: FaceProps & { flag?: string }) => (
  <SectionItemSortViewV5 {...look(face)} iconFlag={flag} />
);

const styles = StyleSheet.create({
  icon: { margin: 0 },
  title: {
    paddingTop: 8,
    paddingBottom: 16,
    paddingHorizontal: 6,
    color: 'rgba(0, 0, 0, 0.85)',
    fontSize: 12,
    lineHeight: 19,
  },
});
