export { type OrderMap, withItems } from './orderMap';
export { useViewOrder, ViewOrderProvider } from './ViewOrderProvider';
