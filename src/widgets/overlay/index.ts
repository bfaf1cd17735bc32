export { OverlayHost } from './OverlayHost';
export type { OverlayOptions } from './stack';
export { closeAllOverlays, closeOverlay, isOverlayOpen, openNotice, openOverlay, updateOverlay } from './stack';
