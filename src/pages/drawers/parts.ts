/** The header buttons of a home page with their drawers. They are loaded together. */
export {
  ERPGlobalLeftDrawerBarItemView,
  GlobalLeftDrawerBarItemView,
  MainLeftDrawerBarItemView,
  MainRightMessageBarItemView,
  OrgTitleBarItemView,
  RightReturnBarItemView,
} from './barItems';
export { ProjectLeftDrawer } from './ProjectLeftDrawer';
export { SectionHeaderSimpleView } from './SectionHeaderSimpleView';
