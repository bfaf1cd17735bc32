import type { SectionViewProps } from '#/pages/common/menu';
import { SectionCard } from '#/pages/common/menu/tiles/SectionCard';
import { AppGrid } from './AppGrid';

/** The apps of a section. */
export const AppSection = ({ menuItem, navigation }: SectionViewProps) =>
  menuItem ? (
    <SectionCard section={menuItem}>
      <AppGrid entries={menuItem.children} navigation={navigation} />
    </SectionCard>
  ) : null;
