import type { MenuEntry, SectionViewProps } from '#/shell/menu';
import { enterEnterprise, enterProject } from './portals';
import { SectionDoubleItemsView } from './SectionDoubleItemsView';

const taking = (enter: (entry: MenuEntry) => Promise<void>) => (entry: MenuEntry) => {
  void enter(entry);
  return true;
};

/** Leads from the enterprise level into a project. */
export const SectionProjectItemsView = (props: SectionViewProps) => (
  <SectionDoubleItemsView {...props} onItemPress={taking(enterProject)} />
);

/** Leads from a project to the enterprise level. */
export const SectionEnterpriseItemsView = (props: SectionViewProps) => (
  <SectionDoubleItemsView {...props} onItemPress={taking(enterEnterprise)} />
);
