export { BarItems } from './header/BarItems';
export { PageHeader } from './header/PageHeader';
