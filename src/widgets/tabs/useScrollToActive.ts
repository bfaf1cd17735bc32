import { useRef, useState } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent, ScrollView } from 'react-native';

/** The visible part of the tab before the active one. */
const BESIDE = 48;

/**
 * Keeps the active tab of a long row visible. The active tab is larger than the others, so its position is measured
 * after it was chosen. `continues` is true while there are more tabs to scroll to.
 */
export function useScrollToActive() {
  const ref = useRef<ScrollView>(null);
  const places = useRef({ active: 0, row: 0, window: 0 });
  const [continues, setContinues] = useState(false);
  const noteScroll = (x: number) => setContinues(x + places.current.window < places.current.row - 1);
  const place = (known: Partial<typeof places.current>) => {
    const { active, row, window } = Object.assign(places.current, known);
    const x = Math.max(0, Math.min(active - BESIDE, row - window));
    ref.current?.scrollTo({ x, animated: false });
    noteScroll(x);
  };
  return {
    continues,
    onActiveLayout: ({ nativeEvent }: LayoutChangeEvent) => place({ active: nativeEvent.layout.x }),
    scroll: {
      ref,
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => place({ window: nativeEvent.layout.width }),
      onContentSizeChange: (row: number) => place({ row }),
      onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => noteScroll(nativeEvent.contentOffset.x),
      scrollEventThrottle: 100,
    },
  };
}
