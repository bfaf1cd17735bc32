/*
 * Tracks the scroll offset, the cell rectangles and the last tapped index in refs, so updating
 * them causes no render. The row takes `scroll`, and each cell takes `cell(index)`.
 */
import { useRef } from 'react';
import type { LayoutChangeEvent, LayoutRectangle, ScrollView, ScrollViewProps } from 'react-native';

/** Scrolls a long row so that the tapped cell is completely visible, even if its choice has made it wider. */
export function useScrollToPressed() {
  const ref = useRef<ScrollView>(null);
  const window = useRef({ x: 0, width: 0 });
  const places = useRef<LayoutRectangle[]>([]);
  const pressed = useRef(-1);
  const reveal = () => {
    const cell = places.current[pressed.current];
    if (!cell) return;
    const { x, width } = window.current;
    // Moves no further than needed: at offset 0 and width 300, a cell at 280 that is 80 wide gives
    // 60. For a cell wider than the window, `cell.x` wins, so its start is shown.
    const next = Math.min(cell.x, Math.max(x, cell.x + cell.width - width));
    if (next !== x) ref.current?.scrollTo({ x: next });
  };
  const scroll: ScrollViewProps = {
    scrollEventThrottle: 16,
    onScroll: ({ nativeEvent }) => {
      window.current.x = nativeEvent.contentOffset.x;
    },
    onLayout: ({ nativeEvent }) => {
      window.current.width = nativeEvent.layout.width;
    },
  };
  return {
    scroll: { ref, ...scroll },
    cell: (index: number) => ({
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => {
        places.current[index] = nativeEvent.layout;
        if (index === pressed.current) reveal();
      },
      onPress: () => {
        pressed.current = index;
        reveal();
      },
    }),
  };
}
