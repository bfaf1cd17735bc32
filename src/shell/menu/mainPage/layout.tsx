import { createContext, type ReactNode, use } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { size, wideWindow } from '#/core/tokens';
import { useIsDrawn } from '#/widgets/useIsDrawn';
import { FullScreen } from '../fullScreen';

export interface PageLayout {
  /** The width of the window. */
  width: number;
  /** Includes the status bar. 0 while a web module uses the whole window. */
  headerHeight: number;
}

export const usePageLayout = (): PageLayout => {
  const { width } = useWindowDimensions();
  const { top } = useSafeAreaInsets();
  return { width, headerHeight: use(FullScreen).isFull ? 0 : top + size.header };
};

/** Passes the layout to class components, which cannot use hooks. */
export const WithLayout = ({ children }: { children: (layout: PageLayout) => ReactNode }) => children(usePageLayout());

const SectionWidth = createContext<number | undefined>(undefined);

/** The width of a section on a main page, including its margins. */
export const useSectionWidth = (): number => {
  const { width } = useWindowDimensions();
  return use(SectionWidth) ?? width;
};

/** True for a view directly below the band at the top of the page. A card there may overlap the band. */
export const BelowBand = createContext(false);

/** Enough sections to fill the window of a phone, even if they are low. */
const firstSections = 5;

/** Shows sections one below the other. On a wide window, every second one goes into a second column. */
export function SectionColumns({ children }: { children: ReactNode[] }) {
  const { width } = useWindowDimensions();
  // The lower sections render later, so that the visible apps respond first.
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
