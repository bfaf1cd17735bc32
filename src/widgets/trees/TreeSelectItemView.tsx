/*
 * Draws one row of a tree and keeps no state: whether the node is open or chosen comes in through
 * the props. A row has two touch areas, the arrow for opening and closing and the content for
 * choosing. A tap only passes the node to a callback, and the row looks different once the parent
 * renders it with new props.
 */
import type { ReactNode } from 'react';
import {
  Image,
  type ImageStyle,
  Pressable,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import { asCurrent } from '../asCurrent';
import { CheckIcon } from '../icons/CheckIcon';
import { loadIcon } from '../icons/icons';
import { HighlightedText } from '../search/HighlightedText';

export interface TreeItemProps<Node extends object> {
  nodeItem: Node;
  /**
   * A string is drawn as highlighted text, to which `keywords`, `numberOfLines`, `ellipsizeMode`
   * and `textStyle` apply. Anything else is placed in the row as it is, without them.
   */
  getContent?: (node: Node) => ReactNode;
  expand?: boolean;
  /** The node has children. */
  expandable?: boolean;
  /**
   * False hides the tick, but the row can still be tapped and the text of a chosen node is still
   * coloured. With `hasBox` there is no tick in either case.
   */
  checkable?: boolean;
  /** Shows a check box, because several nodes can be chosen. */
  hasBox?: boolean;
  selected?: boolean;
  /**
   * The arrow is disabled only if `onCollapse` is missing too. With just one of them, a tap in the
   * other state does nothing.
   */
  onExpand?: (node: Node) => void;
  onCollapse?: (node: Node) => void;
  /**
   * Without it, the content is disabled and has no role, but the arrow still works.
   */
  onItemClick?: (node: Node) => void;
  keywords?: string | null;
  numberOfLines?: number;
  ellipsizeMode?: 'head' | 'middle' | 'tail';
  loadIconName?: (node: Node, state: { selected: boolean; expand: boolean }) => string | undefined;
  /** Shown between the text and the tick. */
  accessory?: ReactNode;
  itemStyle?: StyleProp<ViewStyle>;
  /**
   * The colour of a chosen node is applied after this style and replaces its colour.
   */
  textStyle?: StyleProp<TextStyle>;
  /**
   * Applies to the whole touch area of the content, including the check box and the icon.
   */
  textItemStyle?: StyleProp<ViewStyle>;
  checkItemStyle?: StyleProp<ImageStyle>;
  /**
   * The blank in front of a node without children does not get this style, so another width here
   * moves the texts out of line.
   */
  expandItemStyle?: StyleProp<ViewStyle>;
  expandImageStyle?: StyleProp<ImageStyle>;
  iconStyle?: StyleProp<ImageStyle>;
}

/**
 * Width of the column before the content. Nodes without children have a blank of this width, so
 * that all texts start at the same place.
 */
const ARROW = 32;

/** A node of a tree, with an arrow that opens it, its text and, if chosen, a tick. */
export function TreeSelectItemView<Node extends object>(props: TreeItemProps<Node>) {
  // `expandable` is true by default, so a node without children shows an arrow unless the caller
  // passes false.
  const { nodeItem, expand = false, expandable = true, checkable = true, selected = false, hasBox } = props;
  const { onExpand, onCollapse, onItemClick } = props;
  const icon = loadIcon(props.loadIconName?.(nodeItem, { selected, expand }));
  // An empty string from `getContent` is kept, since only null and undefined fall back to `name`.
  // An empty or missing `name` gives the placeholder.
  const content = props.getContent?.(nodeItem) ?? ((nodeItem as { name?: string }).name || t('未命名'));
  return (
    <View style={[styles.row, props.itemStyle]}>
      {expandable ? (
        <Pressable
          role="button"
          aria-label={expand ? t('收起') : t('展开')}
          aria-expanded={expand}
          disabled={!onExpand && !onCollapse}
          style={[styles.arrow, props.expandItemStyle]}
          onPress={() => (expand ? onCollapse : onExpand)?.(nodeItem)}
        >
          <Image
            source={loadIcon(expand ? 'icon_draw_arrow_up' : 'icon_drawer_arrow_down')}
            style={[styles.arrowIcon, !expand && styles.closed, props.expandImageStyle]}
            tintColor={color.textSecond}
            resizeMode="contain"
          />
        </Pressable>
      ) : (
        <View style={styles.blank} />
      )}
      <Pressable
        role={onItemClick && (hasBox ? 'checkbox' : 'button')}
        {...(hasBox ? { 'aria-checked': selected } : asCurrent(selected))}
        disabled={!onItemClick}
        style={[styles.content, props.textItemStyle]}
        onPress={() => onItemClick?.(nodeItem)}
      >
        {hasBox && <CheckIcon selected={selected} />}
        {icon && <Image source={icon} style={[styles.icon, props.iconStyle]} resizeMode="contain" />}
        {typeof content === 'string' ? (
          <HighlightedText
            text={content}
            keywords={props.keywords}
            numberOfLines={props.numberOfLines ?? 1}
            ellipsizeMode={props.ellipsizeMode ?? 'tail'}
            style={[styles.text, props.textStyle, selected && { color: AppTheme.labelTextActionColor }]}
          />
        ) : (
          content
        )}
      </Pressable>
      {props.accessory}
      {checkable && selected && !hasBox && (
        <Image
          source={loadIcon('icon_choose_list_selected')}
          style={[styles.tick, props.checkItemStyle]}
          tintColor={AppTheme.imageTintColor}
          resizeMode="contain"
        />
      )}
    </View>
  );
}

/**
 * In `arrow`, padding and negative margin cancel out. If `size.target` were 44, the area would be
 * 32 + 12 = 44 wide, but the margin of -12 would leave the content starting at 32. This needs
 * `content-box`, which adds the padding to the width, and `zIndex`, as the content is drawn later
 * and would otherwise cover the overlap.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    paddingRight: space.settings,
    borderBottomWidth: 1,
    borderColor: color.line,
    backgroundColor: color.white,
  },
  arrow: {
    width: ARROW,
    alignSelf: 'stretch',
    alignItems: 'center',
    justifyContent: 'center',
    // Extends the arrow's area over the beginning of the text, so that a thumb hits it.
    paddingRight: size.target - ARROW,
    marginRight: ARROW - size.target,
    boxSizing: 'content-box',
    zIndex: 1,
  },
  arrowIcon: { width: 14, height: 14 },
  closed: { transform: [{ rotate: '-90deg' }] },
  blank: { width: ARROW },
  content: { flex: 1, alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', gap: 6, paddingVertical: 8 },
  icon: { width: 16, height: 16 },
  text: { flexShrink: 1, fontSize: font.value },
  tick: { width: 18, height: 18, marginLeft: 8 },
});
