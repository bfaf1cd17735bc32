/*
 * Draws a menu entry as a tile whose icon size follows from the tile width. Its props type is also
 * the basis for the other tiles. Presses are handled on the whole tile, and `onPress` receives the
 * entry while `onLongPress` receives the touch event.
 */
import { type GestureResponderEvent, Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { loadIcon } from '../icons/icons';
import { CornerBadge, ItemIcon, type ItemProps, ItemTitle, type MenuTarget } from './ItemFace';
import { useTileWidth } from './tileWidth';

export interface TileProps<Item extends MenuTarget = MenuTarget> extends ItemProps<Item> {
  /** Used if the icon has no picture. */
  iconDefault?: string;
  /** 0 for no limit. */
  numberOfLines?: number;
  style?: StyleProp<ViewStyle>;
  onPress?: (item?: Item) => void;
  onLongPress?: (event: GestureResponderEvent) => void;
}

/** A menu entry as a tile with a badge, an icon and a title. */
export function SectionItemView<Item extends MenuTarget>(props: TileProps<Item>) {
  const { item, title, icon, iconDefault, onPress, onLongPress } = props;
  // The hook has to stay above the early return, because React requires the same hooks in each
  // render.
  const width = useTileWidth();
  if (!title && !icon) return <View />;
  // The tile is disabled only if both handlers are missing, so a long press works without
  // `onPress`. The icon's size is the tile width less its two margins of 10: a tile of 130 has an
  // icon of 110.
  return (
    <Pressable
      role="button"
      disabled={!onPress && !onLongPress}
      style={({ pressed }) => [styles.tile, { width }, pressed && styles.pressed, props.style]}
      onPress={() => onPress?.(item)}
      onLongPress={onLongPress}
    >
      <CornerBadge item={item} />
      <ItemIcon
        icon={icon}
        find={(name) => loadIcon(name, loadIcon(iconDefault, loadIcon('icon_main_app_default_small')))}
        style={[styles.icon, { width: width - 20, height: width - 20 }, props.iconStyle]}
      />
      <ItemTitle title={title} numberOfLines={props.numberOfLines} style={[styles.title, props.titleStyle]} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  tile: { alignItems: 'center' },
  pressed: { opacity: 0.5 },
  icon: { margin: 10 },
  // Keeps long titles of neighbouring tiles apart.
  title: { paddingHorizontal: 6 },
});
