import { ViewOrderProvider } from '#/core/viewOrder';
import { type SectionViewProps, useItemEntry } from '#/shell/menu';
import { SectionCard } from '#/shell/menu/tiles/SectionCard';
import { SortableApps } from './SortableApps';

/** A section whose apps can be sorted by dragging. Its order is stored separately from other sections. */
export function SectionGridSortableView({ menuItem, navigation, onScrollEnabled }: SectionViewProps) {
  const openEntry = useItemEntry();
  if (!menuItem) return null;
  return (
    <ViewOrderProvider dataKey={`apps${menuItem.id}`}>
      <SectionCard section={menuItem}>
        <SortableApps
          entries={menuItem.children}
          defaultIcon="icon5_default_zi_se"
          onPress={(entry) => openEntry(entry, { navigation })}
          onScrollEnabled={onScrollEnabled}
        />
      </SectionCard>
    </ViewOrderProvider>
  );
}
