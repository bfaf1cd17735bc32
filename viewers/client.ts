/** Functions and values that the client provides to this page. */
declare global {
  interface Window {
    ReactNativeWebView?: { postMessage: (text: string) => void };
    /** Identify one drawing of the file. The client sets them right after the start. */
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

export const callClient = (action: Action, data?: unknown): void =>
  window.ReactNativeWebView?.postMessage(JSON.stringify({ action, data }));
