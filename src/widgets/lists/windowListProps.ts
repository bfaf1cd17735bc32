import type { ReactNode, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface WindowListHandle {
  scrollToIndex(index: number, options?: { animated?: boolean }): void;
}

export interface WindowListProps<E extends { key: string }> {
  ref?: Ref<WindowListHandle>;
  entries: readonly E[];
  /** Draws an entry; another function draws the visible ones again. */
  render: (entry: E, index: number) => ReactNode;
  /** Entries that stay at the top until the next of their kind takes their place. */
  isSticky?: (entry: E) => boolean;
  /** Above and below the entries, scrolling with them. */
  header?: ReactNode;
  footer?: ReactNode;
  /** In place of entries, where there are none. */
  empty?: ReactNode;
  style?: StyleProp<ViewStyle>;
  contentStyle?: StyleProp<ViewStyle>;
  refreshing?: boolean;
  onRefresh?: () => void;
  onEndReached?: () => void;
  onVisible?: (entries: E[]) => void;
  /** Entries drawn before the size of the screen is known. */
  initialCount?: number;
  decelerationRate?: 'normal' | 'fast' | number;
}
