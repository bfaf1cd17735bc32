export { loadViewPositionKey, useViewPosition, type ViewPosition, ViewPositionProvider } from './ViewPositionProvider';
