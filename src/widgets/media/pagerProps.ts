import type { ReactElement } from 'react';

export interface PagerProps {
  count: number;
  /** The page on show. */
  index: number;
  onIndexChange: (index: number) => void;
  /** Leaves the pages; a keyboard does it with Escape. */
  goBack: () => void;
  /** `shown`: it is the page on show. */
  renderPage: (index: number, shown: boolean) => ReactElement;
  keyOf: (index: number) => string;
  onTap?: (index: number) => void;
  onLongPress?: (index: number) => void;
}
