export { useViewPosition, type ViewPosition, ViewPositionProvider } from './ViewPositionProvider';
