import { useWindowDimensions } from 'react-native';

/** Three tiles stand side by side on a phone; on wider windows they stop growing. */
export const useTileWidth = (): number => Math.min((useWindowDimensions().width - 32) / 3, 130);
