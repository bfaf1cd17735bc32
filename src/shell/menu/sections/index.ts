/** The parts of list pages and menu pages. */
export { CachedBadgeView } from '#/rights/badges/badgeViews';
export { SectionListViewBase } from '#/widgets/lists/SectionListViewBase';
export { SectionDoubleItemView } from '#/widgets/menuItems/SectionDoubleItemView';
export { SectionGroupView } from '#/widgets/menuItems/SectionGroupView';
export { SectionItemView } from '#/widgets/menuItems/SectionItemView';
export { SectionItemSortViewV5, SectionItemViewV5 } from '#/widgets/menuItems/SectionItemViewV5';
export { SectionView } from '#/widgets/menuItems/SectionView';
export { SectionItemBadgeView } from './SectionItemBadgeView';
