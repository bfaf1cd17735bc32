import { useState } from 'react';
import { Page } from '#/widgets/Page';
import { LayoutTabs } from './LayoutTabs';
import type { LayoutPageProps } from './layoutPage';
import type { LayoutTab } from './tabsOfMenu';

interface LocalTab extends Omit<LayoutTab, 'config'> {
  config?: LayoutTab['config'] & { barView?: string };
  /** The module whose data the view uses. */
  moduleKey?: string;
}

interface Props extends Omit<LayoutPageProps, 'menuId'> {
  /** An entry with its children as objects. */
  menuItem: { children?: LocalTab[] };
}

/** The same for a menu that the client has created itself. */
export function TopTabLayoutLocalPage({ navigation, route, menuItem }: Props) {
  const { title, loadRightBar } = route?.params ?? {};
  const [tabs] = useState(() => (menuItem.children ?? []).map((tab) => ({ ...tab, barView: tab.config?.barView })));
  return (
    <Page navigation={navigation} title={title} right={loadRightBar?.()}>
      <LayoutTabs {...{ tabs, navigation }} propsOf={(tab) => ({ menuItem: tab, moduleKey: tab.moduleKey })} />
    </Page>
  );
}
