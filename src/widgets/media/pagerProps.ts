import type { ReactElement } from 'react';

export interface PagerProps {
  count: number;
  /** The current page. */
  index: number;
  onIndexChange: (index: number) => void;
  /** Closes the viewer. The Escape key calls it too. */
  goBack: () => void;
  /** `shown` is true for the current page. */
  renderPage: (index: number, shown: boolean) => ReactElement;
  keyOf: (index: number) => string;
  onTap?: (index: number) => void;
  onLongPress?: (index: number) => void;
}
