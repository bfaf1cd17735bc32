/** What the home pages, their sections and the settings share: menu entries, and how they open. */

export { type Launch, openAfterRights } from './launch';
export { type MenuGroups, menuChildren, sortMenu } from './menuGroups';
export { type OpenOptions, onItemEntry, pageParams } from './onItemEntry';
export type {
  BarViewProps,
  FooterViewProps,
  HeaderViewProps,
  MenuEntry,
  MenuGroup,
  MenuNavigation,
  MenuViewProps,
  SectionViewProps,
} from './records';
export { refuseOffline } from './refuseOffline';
export { MenuOrganisation, useItemEntry, useMenuOrganisation } from './useItemEntry';
