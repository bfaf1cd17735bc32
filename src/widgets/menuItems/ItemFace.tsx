import { isValidElement, type ReactNode } from 'react';
import {
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
} from 'react-native';
import { findViewByKey, parseBadgeInfo } from '#/core/lookup';
import type { MenuItem } from '#/core/records';
import { color, font } from '#/core/tokens';
import { AppText } from '../AppText';

/** A name or text, a view to show unchanged, or a function that returns one. */
export type Content = ReactNode | (() => ReactNode);

/** The content of a tile in a menu. */
export interface ItemProps<Item extends MenuTarget = MenuTarget> {
  item?: Item;
  title?: Content;
  titleStyle?: StyleProp<TextStyle>;
  icon?: Content;
  iconStyle?: StyleProp<ImageStyle>;
}

/** The members of a menu entry that its tile needs. Entries created by pages have no others. */
export type MenuTarget = Partial<Pick<MenuItem, 'id' | 'code' | 'name' | 'moduleCode' | 'icon'>>;

const drawn = (content: Content): ReactNode => (typeof content === 'function' ? content() : content);

interface IconProps {
  icon: Content;
  /** Finds the picture for the name of an icon. */
  find: (name: string) => ImageSourcePropType | undefined;
  style?: StyleProp<ImageStyle>;
  onError?: () => void;
}

export function ItemIcon({ icon, find, style, onError }: IconProps) {
  const content = drawn(icon);
  if (typeof content !== 'string') return content;
  const source = content ? find(content) : undefined;
  return source && <Image source={source} style={style} resizeMode="contain" onError={onError} />;
}

interface TitleProps {
  title: Content;
  /** 0 for no limit. */
  numberOfLines?: number;
  style?: StyleProp<TextStyle>;
}

export function ItemTitle({ title, numberOfLines = 0, style }: TitleProps) {
  const content = drawn(title);
  if (isValidElement(content) || !content) return content;
  return (
    <AppText numberOfLines={numberOfLines} ellipsizeMode="tail" style={[styles.title, style]}>
      {content}
    </AppText>
  );
}

/** The badge for an entry's code. It is rendered by a view of the feature that counts the records. */
export function itemBadge(item: MenuTarget | undefined): ReactNode {
  const name = parseBadgeInfo(item?.code)?.badgeView;
  const BadgeView = name ? findViewByKey(name) : undefined;
  return BadgeView ? <BadgeView key={`badge_${item?.id}+${item?.code}`} item={item} /> : null;
}

/** Places the badge over the top right corner of a tile. */
export function CornerBadge({ item }: { item?: MenuTarget }) {
  const badge = itemBadge(item);
  return badge ? <View style={styles.corner}>{badge}</View> : null;
}

const styles = StyleSheet.create({
  title: { color: color.text, fontSize: font.body, textAlign: 'center' },
  corner: { position: 'absolute', top: 0, right: 0, zIndex: 1, pointerEvents: 'none' },
});
