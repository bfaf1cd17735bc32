/*
 * Draws menu tiles with themed icons, in a form for pressing and a form for arranging the menu.
 * Both share `Face`, which shows the badge, icon and title and replaces an icon whose image fails
 * to load. The outer components supply the tile's width and decide what happens with touches.
 */
import { useState } from 'react';
import { type ImageSourcePropType, Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { loadIcon, loadIconV5 } from '../icons/icons';
import { type Content, CornerBadge, ItemIcon, type ItemProps, ItemTitle, type MenuTarget } from './ItemFace';
import type { TileProps } from './SectionItemView';
import { useTileWidth } from './tileWidth';

interface ThemedProps {
  /** Uses the icon of the tenant's theme, if it has one. */
  useMapping?: boolean;
}

/**
 * Tries the given name first and then the common icon, so `Face` has a substitute even if the
 * entry brings no default.
 */
const fallbackIcon = (name?: string) => loadIcon(name, loadIcon('icon5_default_zi_se'));

type FaceProps = ItemProps & ThemedProps & Pick<TileProps, 'iconDefault' | 'numberOfLines'>;

function Face({ item, title, titleStyle, icon, iconStyle, iconDefault, useMapping = true, numberOfLines }: FaceProps) {
  const width = useTileWidth();
  // Remembers which icon failed instead of a plain flag, so a different icon is tried normally. If
  // `icon` is a function, React calls it as a state updater and stores its result, which is the
  // name that `find` compares.
  const [broken, setBroken] = useState<Content>();
  const find = (name: string): ImageSourcePropType | undefined =>
    name === broken ? fallbackIcon(iconDefault) : loadIconV5(name, fallbackIcon(iconDefault), useMapping);
  return (
    <>
      <CornerBadge item={item} />
      <View style={styles.untouched}>
        <ItemIcon
          icon={icon}
          find={find}
          style={[styles.icon, { width: width - 20, height: width - 20 }, iconStyle]}
          onError={() => setBroken(icon)}
        />
        <ItemTitle title={title} numberOfLines={numberOfLines} style={titleStyle} />
      </View>
    </>
  );
}

/** A menu entry as a tile, in the style of newer themes. */
export function SectionItemViewV5<Item extends MenuTarget>(props: TileProps<Item> & ThemedProps) {
  // `face` keeps the remaining props, such as `titleStyle`, `iconDefault` and `useMapping`, and
  // hands them on unchanged.
  const { item, title, icon, style, onPress, onLongPress, ...face } = props;
  const width = useTileWidth();
  if (!title && !icon) return <View />;
  return (
    <Pressable
      role="button"
      disabled={!onPress && !onLongPress}
      style={({ pressed }) => [styles.tile, { width }, pressed && styles.pressed, style]}
      onPress={() => onPress?.(item)}
      onLongPress={onLongPress}
    >
      <Face {...{ item, title, icon }} {...face} />
    </Pressable>
  );
}

interface SortProps extends ItemProps, ThemedProps {
  iconDefault?: string;
  /** Icon for what a tap on the tile will do, for example add or remove it. */
  iconFlag?: Content;
  style?: StyleProp<ViewStyle>;
}

/** The same tile while the user arranges the menu. The view around it handles the touches. */
export function SectionItemSortViewV5({ iconFlag = 'icon5_order_zi_se', style, ...face }: SortProps) {
  // As in the pressable tile, the hook must run before the early return.
  const width = useTileWidth();
  if (!face.title && !face.icon) return <View />;
  return (
    <View style={[styles.tile, { width }, style]}>
      <Face {...face} />
      <View style={styles.flag}>
        <ItemIcon
          icon={iconFlag}
          find={(name) => loadIconV5(name, loadIcon('icon5_order_zi_se'))}
          style={styles.flagIcon}
        />
      </View>
    </View>
  );
}

/**
 * With `pointerEvents: 'none'` on the content and the flag, touches reach the view behind them:
 * the `Pressable` in one form, the surrounding view in the other. The flag sits at the top left,
 * away from the badge at the top right.
 */
const styles = StyleSheet.create({
  tile: { alignItems: 'center' },
  pressed: { opacity: 0.5 },
  untouched: { alignItems: 'center', pointerEvents: 'none' },
  icon: { margin: 10 },
  flag: { position: 'absolute', top: 0, left: 16, pointerEvents: 'none' },
  flagIcon: { width: 24, height: 24 },
});
