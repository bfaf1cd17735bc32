export { OverlayHost } from './OverlayHost';
export type { OverlayOptions, OverlayPosition } from './stack';
export { closeAllOverlays, closeOverlay, isOverlayOpen, openNotice, openOverlay, updateOverlay } from './stack';
