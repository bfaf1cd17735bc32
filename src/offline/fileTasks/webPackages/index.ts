export { loadPackage } from './loadPackage';
export { onOfflinePress } from './onOfflinePress';
export { loadOfflineUrl } from './pageAddress';
