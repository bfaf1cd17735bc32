import { View } from 'react-native';

/** Browsers need no wrapper, and without it the first page loads faster. */
export const GestureRoot = View;
