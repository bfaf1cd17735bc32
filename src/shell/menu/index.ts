/** Menu entries, and how they open. Used by the home pages, their sections and the settings. */

export { openAfterRights } from './launch';
export { type MenuGroups, menuChildren, sortMenu } from './menuGroups';
export type {
  BarViewProps,
  HeaderViewProps,
  MenuEntry,
  MenuGroup,
  MenuNavigation,
  SectionViewProps,
} from './menuTypes';
export { type OpenOptions, onItemEntry, pageParams } from './onItemEntry';
export { refuseOffline } from './refuseOffline';
export { useItemEntry } from './useItemEntry';
