import { createContext, type ReactNode, use } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { size, wideWindow } from '#/core/tokens';
import { useIsDrawn } from '#/widgets/useIsDrawn';
import { FullScreen } from '../fullScreen';

export interface PageLayout {
  /** The width of the window. */
  width: number;
  /** With the status bar; 0 while a web module has the whole window. */
  headerHeight: number;
}

export const usePageLayout = (): PageLayout => {
  const { width } = useWindowDimensions();
  const { top } = useSafeAreaInsets();
  return { width, headerHeight: use(FullScreen).isFull ? 0 : top + size.header };
};

/** Hands the layout to a class, which has no hooks of its own. */
export const WithLayout = ({ children }: { children: (layout: PageLayout) => ReactNode }) => children(usePageLayout());

const SectionWidth = createContext<number | undefined>(undefined);

/** The room that a section of a main page has from side to side, its margins included. */
export const useSectionWidth = (): number => {
  const { width } = useWindowDimensions();
  return use(SectionWidth) ?? width;
};

/** Whether a view stands right below the band at the top of the page, into which a card may reach. */
export const BelowBand = createContext(false);

/** As many sections as fill a phone's window, however low they are. */
const firstSections = 5;

/** Puts sections under each other, and on a wide window every other one into a second column. */
export function SectionColumns({ children }: { children: ReactNode[] }) {
  const { width } = useWindowDimensions();
  // The apps in view answer before those further down are drawn.
  const isDrawn = useIsDrawn();
  if (width < wideWindow.sections) return isDrawn ? children : children.slice(0, firstSections);
  if (children.length < 2) return children;
  const column = (first: number) => <View style={styles.column}>{children.filter((_, at) => at % 2 === first)}</View>;
  return (
    <SectionWidth value={width / 2}>
      <View style={styles.columns}>
        {column(0)}
        {column(1)}
      </View>
    </SectionWidth>
  );
}

const styles = StyleSheet.create({ columns: { flexDirection: 'row' }, column: { flex: 1, minWidth: 0 } });
