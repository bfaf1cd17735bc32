export { type OrderedItem, type OrderMap, orderOf, withItem, withoutItem } from './orderMap';
export { useViewOrder, type ViewOrder, ViewOrderProvider } from './ViewOrderProvider';
