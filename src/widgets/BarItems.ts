export type { BarItemProps, BarOptions } from './header/BarItems';
export { BarItems } from './header/BarItems';
export { PageHeader } from './header/PageHeader';
