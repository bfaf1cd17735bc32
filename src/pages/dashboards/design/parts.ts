/** They load in one go, with the first of them. */
export { PellovDashboardCarouselView } from './PellovDashboardCarouselView';
export { PellovDashboardView } from './PellovDashboardView';
