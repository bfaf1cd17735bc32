export { type OrderMap, orderOf } from './orderMap';
export { useViewOrder, ViewOrderProvider } from './ViewOrderProvider';
