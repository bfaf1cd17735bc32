/*
 * Shows a web module of the tenant below a header that the menu configures. The menu entry of the
 * tab gives the groups, findContent picks one of their sections, and the module's URL template is
 * filled with the organisation's id and type. The two exported screens differ in their
 * organisation, their default bar items and how they pick the section.
 */
import { useMemo } from 'react';
import { absolute, filled } from '#/bridge/address';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { findViewByKey } from '#/core/lookup';
import { findModule } from '#/rights/modules';
import type { MenuEntry, MenuGroup, MenuNavigation } from '#/shell/menu';
import { orDefault } from '../../main/ProjectMainPage';
import { useHomeData } from '../data/HomeData';
import { placesOf } from '../data/menuTree';
import type { ChosenOrg } from '../data/orgMenu';
import { HomeTabFrame } from './HomeTabFrame';
import { NoOrganisation } from './NoOrganisation';

export interface TabProps {
  navigation: MenuNavigation;
  /** The menu entry that contains the content of the tab. */
  menuId: Id;
}

interface Props extends TabProps {
  /** The organisation whose data the web page shows. */
  organisation?: ChosenOrg;
  leftItem: MenuEntry;
  rightItems?: MenuEntry[];
  /**
   * May return undefined. Then there is no template, and so no web page.
   */
  findContent: (sections: MenuGroup[]) => MenuGroup | undefined;
}

const isWebModule = ({ moduleCode, type }: MenuGroup) => Boolean(moduleCode) && type === 'ThirdView';

/** The URL of a module's page for an organisation. */
const addressFor = (template: string | undefined, id: Id | undefined, type: string) =>
  template && id
    ? { uri: absolute(filled(template.replaceAll('{orgId}', String(id)).replaceAll('{orgType}', type))) }
    : undefined;

/** A tab with a web module of the tenant. */
function WebTab({ navigation, menuId, organisation, leftItem, rightItems = [], findContent }: Props) {
  const { menuTree } = useHomeData();
  const groups = useMemo(() => menuTree && placesOf(menuTree, menuId), [menuTree, menuId]);
  const extData = groups && findModule(findContent(groups.sections)?.moduleCode)?.extData;
  // Without an organisation the id is undefined, no address is built and NoOrganisation is shown.
  // With id 7 and type "A", "?org={orgId}&kind={orgType}" becomes "?org=7&kind=A" before the
  // remaining steps.
  const { id, type = '' } = organisation ?? {};
  // Keep the URL: it may contain the current time, and a new URL would reload the page.
  const source = useMemo(() => addressFor(extData?.staticUrl, id, type), [extData?.staticUrl, id, type]);
  // Must stay below the hooks, which React needs in the same order at each render, also before the
  // menu has loaded.
  if (!groups) return null;

  const WebView = findViewByKey('H5View');
  return (
    <HomeTabFrame
      navigation={navigation}
      groups={{
        ...groups,
        leftBarItems: orDefault(groups.leftBarItems, leftItem),
        rightBarItems: orDefault(groups.rightBarItems, ...rightItems),
      }}
    >
      {source && WebView ? <WebView {...{ navigation, source, extData }} /> : <NoOrganisation />}
    </HomeTabFrame>
  );
}

const greeting: MenuEntry = { id: 'homeTitleBarItem', type: 'OrgTitleBarItem' };
/**
 * A function, so that the label is translated when the tab is drawn and not when the module is
 * loaded.
 */
const messages = (): MenuEntry[] => [
  { id: 'icon_nav_notice', type: 'MainRightMessageBarItemView', name: t('消息'), icon: 'icon_nav_notice.png' },
  { id: 'icon_nav_notice_badge', type: 'NumberMessageBadgeView' },
];

/**
 * Uses the first organisation in the list, which SelectOrgPage treats as the root. If no section
 * is a web module, the first section is tried.
 */
export const PortalHomeScreen = (props: TabProps) => (
  <WebTab
    {...props}
    organisation={useHomeData().organisationList.organisations?.[0]}
    leftItem={greeting}
    rightItems={messages()}
    findContent={(sections) => sections.find(isWebModule) ?? sections[0]}
  />
);

const dashboardOrg: MenuEntry = { id: 'OrgDashboardLeftBarItem', type: 'OrgDashboardBarItem' };

/**
 * Follows the organisation chosen in its header. There is no fallback to another section here.
 */
export const DashboardHomeScreen = (props: TabProps) => (
  <WebTab
    {...props}
    organisation={useHomeData().dashboard.orgData}
    leftItem={dashboardOrg}
    findContent={(sections) => sections.find(isWebModule)}
  />
);
