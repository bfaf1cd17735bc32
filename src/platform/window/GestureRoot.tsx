import { GestureHandlerRootView } from 'react-native-gesture-handler';

/** Must stand around everything that takes drags and swipes. */
export const GestureRoot = GestureHandlerRootView;
