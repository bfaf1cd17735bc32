import { TextInput } from 'react-native';

/** True while the user edits a text. */
export const isTyping = (): boolean => !!TextInput.State.currentlyFocusedInput();
