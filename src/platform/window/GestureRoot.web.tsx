import { View } from 'react-native';

/** Browsers need nothing around what takes drags, and the first page loads without the code for them. */
export const GestureRoot = View;
