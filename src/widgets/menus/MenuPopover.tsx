/*
 * Computes where a menu goes beside an anchor and leaves its rows to `MenuRows`. The offsets are
 * window coordinates, so the parent of this absolutely positioned box has to cover the window.
 */
import { StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { color, radius } from '#/core/tokens';
import { type MenuRow, MenuRows } from './MenuRows';

/** A position and size in the window. */
export interface Rectangle {
  x: number;
  y: number;
  width: number;
  height: number;
}

const gap = 4;
const edge = 8;

interface Props {
  anchor: Rectangle;
  rows: MenuRow[];
  onSelect: (key: string) => void;
}

/** Shows the menu on the side of the anchor with more room, always inside the window. */
export function MenuPopover({ anchor, rows, onSelect }: Props) {
  const { width, height } = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  const above = anchor.y - top;
  const below = height - bottom - anchor.y - anchor.height;
  const atRight = anchor.x + anchor.width / 2 > width / 2;
  // In a window 800 high with insets of 40 and 20, an anchor at y 600 with height 50 has 560 above
  // and 130 below. The menu then opens upwards with `bottom` 204 and a `maxHeight` of 548.
  // Sideways it lines up with the anchor's edge on the anchor's half of the window.
  const place: ViewStyle = {
    maxHeight: Math.max(above, below) - gap - edge,
    ...(below >= above ? { top: anchor.y + anchor.height + gap } : { bottom: height - anchor.y + gap }),
    ...(atRight ? { right: Math.max(edge, width - anchor.x - anchor.width) } : { left: Math.max(edge, anchor.x) }),
  };
  return (
    <View style={[styles.box, place]}>
      <MenuRows rows={rows} onSelect={onSelect} />
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    position: 'absolute',
    minWidth: 160,
    maxWidth: 280,
    borderRadius: radius.card,
    backgroundColor: color.white,
    boxShadow: '0 4px 16px rgba(0, 0, 0, 0.25)',
    overflow: 'hidden',
  },
});
