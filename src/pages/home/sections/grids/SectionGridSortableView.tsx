import { ViewOrderProvider } from '#/core/viewOrder';
import { onItemEntry, type SectionViewProps } from '#/pages/common/menu';
import { SectionCard } from '../cards/SectionCard';
import { SortableApps } from './SortableApps';

/** A section whose apps the user drags into his own order. It keeps that order apart from all others. */
export const SectionGridSortableView = ({ menuItem, navigation, onScrollEnabled }: SectionViewProps) =>
  menuItem ? (
    <ViewOrderProvider dataKey={`apps${menuItem.id}`}>
      <SectionCard section={menuItem}>
        <SortableApps
          entries={menuItem.children}
          defaultIcon="icon5_default_zi_se"
          onPress={(entry) => onItemEntry(entry, { navigation })}
          onScrollEnabled={onScrollEnabled}
        />
      </SectionCard>
    </ViewOrderProvider>
  ) : null;
