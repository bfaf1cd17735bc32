/** The sections and bands of home pages. They are loaded together. */

export { SectionHeaderDefaultView, SectionHeaderDefaultViewV5 } from './bands/SectionHeaderDefaultView';
export { SectionHeaderEnterpriseView } from './bands/SectionHeaderEnterpriseView';
export { SectionSetsView } from './bands/SectionSetsView';
export { EmptyView, Space5View, Space10View, Space20View } from './bands/spacers';
export { SectionApprovalView } from './cards/SectionApprovalView';
export { SectionTaskApprovalView } from './cards/SectionTaskApprovalView';
export { MyFavoriteApps } from './favourites/MyFavoriteApps';
export { AppSection } from './grids/AppSection';
export {
  SectionGridItemsView,
  SectionGridItemsViewBlue,
  SectionGridItemsViewGreen,
  SectionGridItemsViewOrange,
  SectionGridItemsViewPurple,
} from './grids/pagedSections';
export { SectionEnterpriseItemsView, SectionProjectItemsView } from './grids/portalSections';
export { SectionDoubleItemsView } from './grids/SectionDoubleItemsView';
export { SectionGridSortableView } from './grids/SectionGridSortableView';
export { SectionMiddleItemsView } from './grids/SectionMiddleItemsView';
