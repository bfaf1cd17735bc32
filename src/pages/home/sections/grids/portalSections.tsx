import type { MenuEntry, SectionViewProps } from '#/shell/menu';
import { enterEnterprise, enterProject } from './portals';
import { SectionDoubleItemsView } from './SectionDoubleItemsView';

const withoutResult = (enter: (entry: MenuEntry) => Promise<void>) => (entry: MenuEntry) => {
  void enter(entry);
  return true;
};

/** On the enterprise's home page: the entries switch to a project. */
export const SectionProjectItemsView = (props: SectionViewProps) => (
  <SectionDoubleItemsView {...props} onItemPress={withoutResult(enterProject)} />
);

/** On a project's home page: the entries switch to the enterprise. */
export const SectionEnterpriseItemsView = (props: SectionViewProps) => (
  <SectionDoubleItemsView {...props} onItemPress={withoutResult(enterEnterprise)} />
);
