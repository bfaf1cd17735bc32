/** The buttons of a home's header with the drawers that they open. They load in one go, with the first of them. */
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
