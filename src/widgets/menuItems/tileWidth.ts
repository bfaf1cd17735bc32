import { useWindowDimensions } from 'react-native';

/** Three tiles fit side by side on a phone. On wider windows, their width is limited. */
export const useTileWidth = (): number => Math.min((useWindowDimensions().width - 32) / 3, 130);
