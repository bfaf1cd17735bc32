export { AppBadgeTimerView } from '../appBadge/AppBadgeTimerView';
export { BaseMainPage, type MainPageProps } from './BaseMainPage';
export { MenuBarItems, MenuBarTitle, ToolkitBarItems } from './barItems';
export { HeaderPicture, Skyline } from './HeaderPicture';
export { BelowBand, type PageLayout, usePageLayout, useSectionWidth, WithLayout } from './layout';
export { type MainPageLook, newerLook, plainLook } from './look';
export { MenuHeader } from './MenuHeader';
export { PlacedView } from './PlacedView';
export { ViewBoundary } from './ViewBoundary';
