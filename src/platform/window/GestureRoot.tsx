import { GestureHandlerRootView } from 'react-native-gesture-handler';

/** Has to wrap everything that handles drags and swipes. */
export const GestureRoot = GestureHandlerRootView;
