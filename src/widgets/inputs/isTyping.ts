import { TextInput } from 'react-native';

/** The user is in the middle of a text. */
export const isTyping = (): boolean => !!TextInput.State.currentlyFocusedInput();
