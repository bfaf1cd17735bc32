import type { ReactNode, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface WindowListHandle {
  scrollToIndex(index: number, options?: { animated?: boolean }): void;
}

export interface WindowListProps<E extends { key: string }> {
  ref?: Ref<WindowListHandle>;
  entries: readonly E[];
  /** Renders an entry. Passing another function renders the visible entries again. */
  render: (entry: E, index: number) => ReactNode;
  /** Entries that stay at the top until the next one of their kind replaces them. */
  isSticky?: (entry: E) => boolean;
  /** Shown above and below the entries. They scroll with them. */
  header?: ReactNode;
  footer?: ReactNode;
  /** Shown if there are no entries. */
  empty?: ReactNode;
  style?: StyleProp<ViewStyle>;
  contentStyle?: StyleProp<ViewStyle>;
  refreshing?: boolean;
  onRefresh?: () => void;
  onEndReached?: () => void;
  onVisible?: (entries: E[]) => void;
  /** Number of entries to render before the size of the screen is known. */
  initialCount?: number;
  decelerationRate?: 'normal' | 'fast' | number;
  /** The entries contain text fields, and the page moves the focus from one to the next. */
  hasFields?: boolean;
}
