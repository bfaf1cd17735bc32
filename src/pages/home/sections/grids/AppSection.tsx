import type { SectionViewProps } from '#/shell/menu';
import { SectionCard } from '#/shell/menu/tiles/SectionCard';
import { AppGrid } from './AppGrid';

/** A section with a grid of apps. */
export const AppSection = ({ menuItem, navigation }: SectionViewProps) =>
  menuItem ? (
    <SectionCard section={menuItem}>
      <AppGrid entries={menuItem.children} navigation={navigation} />
    </SectionCard>
  ) : null;
