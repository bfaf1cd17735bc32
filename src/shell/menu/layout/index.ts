export { BottomTabLayoutPage } from './BottomTabLayoutPage';
export { SimpleLayoutPage } from './SimpleLayoutPage';
export { TopTabLayoutLocalPage } from './TopTabLayoutLocalPage';
export { TopTabLayoutPage } from './TopTabLayoutPage';
