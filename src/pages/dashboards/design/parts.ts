/** These views are loaded together. */
export { PellovDashboardCarouselView } from './PellovDashboardCarouselView';
export { PellovDashboardView } from './PellovDashboardView';
