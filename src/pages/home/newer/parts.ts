/** The newer home page with its tabs. They are loaded together. */
export { OrgDashboardBarItem, OrgTitleBarItem, OrgWorksBarItem } from './organisation/barItems';
export { SelectOrgPage } from './organisation/SelectOrgPage';
export { H5Screen } from './tabs/H5Screen';
export { ProfileScreen } from './tabs/ProfileScreen';
export { DashboardHomeScreen, PortalHomeScreen } from './tabs/WebTab';
export { WorksScreen } from './tabs/WorksScreen';
export { WQVEntryPage } from './WQVEntryPage';
