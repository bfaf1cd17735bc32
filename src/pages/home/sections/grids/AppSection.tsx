import type { SectionViewProps } from '#/pages/common/menu';
import { SectionCard } from '../cards/SectionCard';
import { AppGrid } from '../tiles/AppGrid';

/** The apps of a section. */
export const AppSection = ({ menuItem, navigation }: SectionViewProps) =>
  menuItem ? (
    <SectionCard section={menuItem}>
      <AppGrid entries={menuItem.children} navigation={navigation} />
    </SectionCard>
  ) : null;
