export { loadPackage } from './loadPackage';
export { onOfflinePress } from './onOfflinePress';
export type { OfflineWebPage, WebPackage } from './packageOptions';
export { loadOfflineUrl } from './pageAddress';
