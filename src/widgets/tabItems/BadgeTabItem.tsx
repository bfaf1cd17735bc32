/*
 * Draws one tab with a title, a badge and an underline when selected. `source` decides between two
 * faces: with an icon the badge shrinks to a dot, without one it shows the count and `placeTitle`
 * works out the room for it. `onClick` decides whether the face sits in a pressable tab or in a
 * plain view, and it also shifts the badge. The selection comes from the caller and is not kept
 * here.
 */
import {
  type FlexAlignType,
  type GestureResponderEvent,
  Image,
  type ImageSourcePropType,
  Pressable,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { Badge } from '../Badge';

interface Props {
  text: string;
  /** Icon after the text. With an icon, the badge is only a dot. */
  source?: ImageSourcePropType;
  select?: boolean;
  badge?: number;
  onClick?: (event: GestureResponderEvent) => void;
  narrow?: boolean;
  /**
   * Matters only for titles of one or two letters without `alignItems` and without an icon.
   */
  bFirst?: boolean;
  alignItems?: FlexAlignType;
  titleStyle?: StyleProp<TextStyle>;
  activeTitleStyle?: StyleProp<TextStyle>;
}

/** Width of a letter in the title, and of a space. */
const LETTER = 14;
const SPACE = 4;

interface Place {
  frame: ViewStyle;
  badgeRight: number;
}

/** Reserves room for the badge beside the title, so that titles do not move when it appears. */
function placeTitle({ text, narrow, bFirst, alignItems, badge = 0 }: Omit<Props, 'source'>): Place {
  // Counts from 10 up need more width, so the badge moves outwards, by 4 or by 7 points, instead
  // of covering the title.
  const isWide = badge > 9;
  if (alignItems) {
    // Padding on each side: 8 points if narrow, 16 for titles of four or more letters, otherwise
    // 20.
    const spaces = narrow ? 2 : text.length > 3 ? 4 : 5;
    return { frame: { alignItems, paddingHorizontal: spaces * SPACE }, badgeRight: isWide ? -4 : 0 };
  }
  const badgeRight = isWide ? 0 : 7;
  // A first tab with two letters is centred between 20 points on each side. With three letters, or
  // in a later place, the title starts at the left and has 32 points free at its right.
  if (text.length >= 3 || !bFirst) return { frame: { alignItems: 'flex-start', paddingRight: 8 * SPACE }, badgeRight };
  return { frame: { alignItems: 'center', paddingHorizontal: 5 * SPACE }, badgeRight };
}

function TextFace(props: Props) {
  const { text, select, badge = 0, onClick } = props;
  const { frame, badgeRight } = placeTitle(props);
  // The underline is present in both states and only changes its colour. Its width is calculated,
  // not measured: three letters give 3 * 14 = 42 points.
  const ground = { backgroundColor: select ? AppTheme.primaryColor : 'transparent' };
  return (
    <View style={[styles.face, frame]}>
      <AppText style={select ? props.activeTitleStyle : props.titleStyle}>{text}</AppText>
      <View style={[styles.line, { width: text.length * LETTER, bottom: onClick ? 0 : -7 }, ground]} />
      <Badge count={badge} style={[styles.badge, { top: onClick ? 0 : -5, right: badgeRight }]} />
    </View>
  );
}

function PictureFace({ text, source, select, badge, onClick, ...props }: Props) {
  const tint = select ? AppTheme.primaryColor : color.hint;
  return (
    <View style={[styles.face, styles.pictureFace]}>
      <AppText style={select ? props.activeTitleStyle : props.titleStyle}>{text}</AppText>
      <Image source={source} style={styles.picture} tintColor={tint} resizeMode="contain" />
      {select && <View style={[styles.line, styles.fullLine, { backgroundColor: tint }]} />}
      {!!badge && (
        <Badge
          type="dot"
          style={[styles.badge, styles.dot, { top: onClick ? 4 : -5, backgroundColor: AppTheme.primaryColor }]}
        />
      )}
    </View>
  );
}

/** A tab with a badge. */
export function BadgeTabItem(props: Props) {
  const { source, select, onClick } = props;
  const face = source ? <PictureFace {...props} /> : <TextFace {...props} />;
  // Without a handler there is no tab role and no selected state for screen readers.
  if (!onClick) return <View style={source ? styles.touchable : styles.plain}>{face}</View>;
  return (
    <Pressable role="tab" aria-selected={!!select} style={styles.touchable} onPress={onClick}>
      {face}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  touchable: { height: size.target },
  plain: { height: 28 },
  face: { flex: 1, justifyContent: 'center' },
  pictureFace: { flexDirection: 'row', alignItems: 'center', gap: SPACE },
  picture: { width: 16, height: 16 },
  line: { position: 'absolute', height: 2 },
  fullLine: { left: 0, right: 0, bottom: 0 },
  badge: { position: 'absolute' },
  dot: { right: -6 },
});
