/** What the client that shows this page can do for it. */
declare global {
  interface Window {
    ReactNativeWebView?: { postMessage: (text: string) => void };
    /** Name one drawing of the file; set right after the start. */
    viewId?: string | number;
    fileId?: string | number;
  }
}

type Action =
  | 'getMoreMenuConfig'
  | 'loadMarkup'
  | 'loadDotsData'
  | 'onMenuClick'
  | 'onComponentsSelectionChanged'
  | 'getPositionInfo'
  | 'getPosition'
  | 'showModelDrawing'
  | 'showMeasureGuideView'
  | 'cancelClickRoom'
  | 'setTreeData'
  | 'invalidateToken'
  | 'filterByCompany'
  | 'jumpToList'
  | 'shareChart'
  | 'fullScreen'
  | 'closeFullScreen';

export const tell = (action: Action, data?: unknown): void =>
  window.ReactNativeWebView?.postMessage(JSON.stringify({ action, data }));
