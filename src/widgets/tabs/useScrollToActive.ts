import { useRef } from 'react';
import type { LayoutChangeEvent, ScrollView } from 'react-native';

/** The visible part of the tab before the active one. */
const BESIDE = 48;

/**
 * Keeps the active tab of a long row visible. The active tab is larger than the others, so its position is measured
 * after it was chosen.
 */
export function useScrollToActive() {
  const ref = useRef<ScrollView>(null);
  const places = useRef({ active: 0, row: 0, window: 0 });
  const place = (known: Partial<typeof places.current>) => {
    const { active, row, window } = Object.assign(places.current, known);
    ref.current?.scrollTo({ x: Math.max(0, Math.min(active - BESIDE, row - window)), animated: false });
  };
  return {
    onActiveLayout: ({ nativeEvent }: LayoutChangeEvent) => place({ active: nativeEvent.layout.x }),
    scroll: {
      ref,
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => place({ window: nativeEvent.layout.width }),
      onContentSizeChange: (row: number) => place({ row }),
    },
  };
}
