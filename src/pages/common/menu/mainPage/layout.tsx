import type { ReactNode } from 'react';
import { useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { size } from '#/core/tokens';

export interface PageLayout {
  /** The width of the window. */
  width: number;
  /** With the status bar. */
  headerHeight: number;
}

export const usePageLayout = (): PageLayout => ({
  width: useWindowDimensions().width,
  headerHeight: useSafeAreaInsets().top + size.header,
});

/** Hands the layout to a class, which has no hooks of its own. */
export const WithLayout = ({ children }: { children: (layout: PageLayout) => ReactNode }) => children(usePageLayout());
