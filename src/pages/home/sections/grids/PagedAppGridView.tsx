/*
 * Splits a section's apps into horizontal pages with a dot for each page. The user's order is held
 * in state, and the apps and pages are derived from it at each render. Sorting happens in the
 * dialog of `sortApps`, whose result goes to the store and to the state. The scroll position
 * decides which dot is coloured, and a press on a dot scrolls the pager.
 */
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { withItems } from '#/core/viewOrder';
import type { SectionViewProps } from '#/shell/menu';
import { SectionCard } from '#/shell/menu/tiles/SectionCard';
import { useTileLayout } from '#/shell/menu/tiles/tileLayout';
import { TouchTarget } from '#/widgets/TouchTarget';
import { inOrder } from '../sorting/DragSortableListView';
import { AppGrid } from './AppGrid';
import { sortApps } from './AppSortDialogView';
import { pagesOf, saveSectionOrder, sectionOrder } from './appPages';

interface Props extends SectionViewProps {
  /** Colour of the dot for the current page. */
  color: string;
  defaultIcon: string;
  /** The icon that marks apps as movable while they are sorted. */
  flag: string;
}

/** A section with many apps. It shows pages of two rows and has a button to sort them. */
export function PagedAppGridView({ menuItem, navigation, color, defaultIcon, flag }: Props) {
  const { rowWidth, columns } = useTileLayout();
  // The function form reads the store only on the first render. Later orders arrive through
  // `setOrder`.
  const [order, setOrder] = useState(() => sectionOrder(menuItem?.id));
  // The page nearest to the scroll offset: with rows 360 wide, an offset of 200 rounds to page 1.
  const [scrolledTo, setScrolledTo] = useState(0);
  const pager = useRef<ScrollView>(null);
  // Must stay below the hooks, since React needs the same hooks at each render.
  if (!menuItem) return null;

  const apps = inOrder(menuItem.children, order);
  const pages = pagesOf(apps, columns);
  // The number of pages can shrink after a scroll. 20 apps fill three pages with 4 columns but two
  // with 5, so a `scrolledTo` of 2 becomes 1. Without apps the result is -1, which matches no dot.
  const current = Math.min(scrolledTo, pages.length - 1);
  const sort = () =>
    sortApps({ title: menuItem.name ?? '', apps, defaultIcon, flag }, (sorted) => {
      const places = withItems(order, sorted);
      // The store keeps the order for the next mount, while the state below redraws the pages now.
      saveSectionOrder(menuItem.id, places);
      setOrder(places);
    });

  return (
    <SectionCard section={menuItem} onSettings={sort}>
      <ScrollView
        ref={pager}
        horizontal
        pagingEnabled
        decelerationRate="fast"
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => setScrolledTo(Math.round(nativeEvent.contentOffset.x / rowWidth))}
      >
        {pages.map((entries) => (
          <View key={entries[0]?.id} style={{ width: rowWidth }}>
            <AppGrid {...{ entries, navigation, defaultIcon }} />
          </View>
        ))}
      </ScrollView>
      {pages.length > 1 && (
        <View style={styles.dots}>
          {pages.map((entries, page) => (
            <TouchTarget
              key={entries[0]?.id}
              role="button"
              aria-label={t('第{{page}}页', { page: page + 1 })}
              reach={{ x: 4, y: 12 }}
              style={[styles.dot, page === current && { backgroundColor: color }]}
              onPress={() => pager.current?.scrollTo({ x: page * rowWidth })}
            />
          ))}
        </View>
      )}
    </SectionCard>
  );
}

const styles = StyleSheet.create({
  dots: { height: 28, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8 },
  dot: { width: 16, height: 4, borderRadius: 2, backgroundColor: 'rgba(0, 0, 0, 0.1)' },
});
