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

/** A name or text, a view that stands there unchanged, or a function that draws one. */
export type Content = ReactNode | (() => ReactNode);

/** What every tile of a menu shows. */
export interface ItemProps<Item extends MenuTarget = MenuTarget> {
  item?: Item;
  title?: Content;
  titleStyle?: StyleProp<TextStyle>;
  icon?: Content;
  iconStyle?: StyleProp<ImageStyle>;
}

/** As much of a menu entry as its tile needs; entries made by pages have no more. */
export type MenuTarget = Partial<Pick<MenuItem, 'id' | 'code' | 'name' | 'moduleCode' | 'icon'>>;

const drawn = (content: Content): ReactNode => (typeof content === 'function' ? content() : content);

interface IconProps {
  icon: Content;
  /** Finds the picture of an icon that is given by name. */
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

/** The badge that an entry's code asks for, as the feature that counts for it draws it. */
export function itemBadge(item: MenuTarget | undefined): ReactNode {
  const name = parseBadgeInfo(item?.code)?.badgeView;
  const BadgeView = name ? findViewByKey(name) : undefined;
  return BadgeView ? <BadgeView key={`badge_${item?.id}+${item?.code}`} item={item} /> : null;
}

/** Puts the badge over the top right corner of a tile. */
export function CornerBadge({ item }: { item?: MenuTarget }) {
  const badge = itemBadge(item);
  return badge ? <View style={styles.corner}>{badge}</View> : null;
}

const styles = StyleSheet.create({
  title: { color: color.text, fontSize: font.body, textAlign: 'center' },
  corner: { position: 'absolute', top: 0, right: 0, zIndex: 1, pointerEvents: 'none' },
});
