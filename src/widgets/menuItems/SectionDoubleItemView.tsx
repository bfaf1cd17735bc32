/*
 * Draws a menu entry as a card of fixed height, with the badge over its corner, and passes the
 * whole entry to `onPress` when tapped. An icon name without a picture falls back to the common
 * default icon.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { color, font, radius } from '#/core/tokens';
import { loadIcon } from '../icons/icons';
import { CornerBadge, ItemIcon, ItemTitle, type MenuTarget } from './ItemFace';
import type { TileProps } from './SectionItemView';
import { useTileWidth } from './tileWidth';

/**
 * Leaves out what the card decides itself: its default icon and the limit of three title lines are
 * fixed, and it has no long press.
 */
type Props<Item extends MenuTarget> = Omit<TileProps<Item>, 'iconDefault' | 'numberOfLines' | 'onLongPress'>;

/** A menu entry as a card, with the title beside the icon. */
export function SectionDoubleItemView<Item extends MenuTarget>(props: Props<Item>) {
  const { item, title, icon, onPress } = props;
  const width = useTileWidth();
  if (!title && !icon) return <View />;
  return (
    <Pressable
      role="button"
      disabled={!onPress}
      style={({ pressed }) => [styles.card, { width }, pressed && styles.pressed, props.style]}
      onPress={() => onPress?.(item)}
    >
      <CornerBadge item={item} />
      <ItemIcon
        icon={icon}
        find={(name) => loadIcon(name, loadIcon('icon_main_app_default_small'))}
        style={[styles.icon, props.iconStyle]}
      />
      <ItemTitle title={title} numberOfLines={3} style={[styles.title, props.titleStyle]} />
    </Pressable>
  );
}

/**
 * Only the title may shrink. In a card 130 wide, padding, gap and icon take 16 + 8 + 58, which
 * leaves 48 for the text to wrap in.
 */
const styles = StyleSheet.create({
  card: {
    height: 87,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 8,
    borderRadius: radius.card,
    backgroundColor: color.white,
    boxShadow: '0 1px 6px rgba(0, 0, 0, 0.12)',
  },
  pressed: { opacity: 0.5 },
  icon: { width: 58, height: 58 },
  title: { flexShrink: 1, fontSize: font.value },
});
