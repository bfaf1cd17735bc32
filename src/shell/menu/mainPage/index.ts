export { BaseMainPage, type MainPageProps } from './BaseMainPage';
export { HeaderPicture, Skyline } from './HeaderPicture';
export { BelowBand, type PageLayout, usePageLayout, useSectionWidth } from './layout';
export { newerLook } from './look';
export { MenuHeader } from './MenuHeader';
export { PlacedView } from './PlacedView';
