/*
 * Draws a password field that tells typed text from a remembered password set through the ref.
 * Typed text can be shown with the eye button, while a remembered password removes that button and
 * is wiped as soon as the field gets the focus. Typing, clearing and setting all pass through
 * `report`, which stores the text and tells the parent.
 */
import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import {
  type BlurEvent,
  type FocusEvent,
  Image,
  type StyleProp,
  type TextInput,
  type TextStyle,
  View,
} from 'react-native';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { loadIcon } from '../icons/icons';
import { TouchTarget } from '../TouchTarget';
import { ClearButton } from './ClearButton';
import { keepFocus } from './keepFocus';
import { LineInput } from './LineInput';
import { styles } from './styles';

export interface TextInputPasswordHandle {
  focus(): void;
  /** Clears the text, reports the change and focuses the field again. */
  onClearTextEntry(): void;
  /** Clears the text and reports the change, but does not move the focus. */
  onClearValue(): void;
  /** Sets a remembered password, which the user cannot make visible. */
  onSetTextValue(text: string): void;
  /** Clears the field if it contains a remembered password. */
  onClearRemembered(): void;
  /** Shows or hides the typed text. */
  onSecureTextEntry(): void;
}

export interface TextInputPasswordProps {
  ref?: Ref<TextInputPasswordHandle>;
  /** Initial value. Later changes are ignored. */
  value?: string;
  placeholder: string;
  onBlur?: (event: BlurEvent) => void;
  onFocus?: (event: FocusEvent) => void;
  onChangeText: (text: string) => void;
  inputStyle?: StyleProp<TextStyle>;
}

export function TextInputPassword(props: TextInputPasswordProps) {
  const { ref, placeholder, onBlur, onFocus, onChangeText, inputStyle } = props;
  const input = useRef<TextInput>(null);
  const [value, setValue] = useState(props.value ?? '');
  const [hidden, setHidden] = useState(true);
  const [focused, setFocused] = useState(false);
  // Set by `onSetTextValue` and reset by `onClearRemembered`. Typing does not touch it, because
  // the focus that comes before typing has already reset it.
  const [remembered, setRemembered] = useState(false);

  // A line feed from the return key is passed on but not stored, so it never becomes part of the
  // password.
  const report = (next: string) => {
    if (next !== '\n') setValue(next);
    onChangeText(next);
  };
  const focus = () => input.current?.focus();
  const onClearValue = () => report('');
  const onClearTextEntry = () => {
    report('');
    focus();
  };
  // Hides the text first: it may have been made visible before, and the eye button to hide it
  // again is gone while the password counts as remembered.
  const onSetTextValue = (text: string) => {
    setHidden(true);
    setRemembered(true);
    report(text);
  };
  // Leaves typed text alone. Once the flag is reset, a second focus keeps what the user has typed
  // since the first.
  const onClearRemembered = () => {
    if (!remembered) return;
    setRemembered(false);
    report('');
  };
  const onSecureTextEntry = () => setHidden(!hidden);
  // There must be no empty dependency list here. `onClearRemembered` and `onSecureTextEntry` read
  // the state of their own render, and a handle from the first render would always find
  // `remembered` false and clear nothing.
  useImperativeHandle(ref, () => ({
    focus,
    onClearTextEntry,
    onClearValue,
    onSetTextValue,
    onClearRemembered,
    onSecureTextEntry,
  }));

  return (
    <View>
      <LineInput
        ref={input}
        value={value}
        placeholder={placeholder}
        maxLength={32}
        returnKeyType="done"
        textContentType="password"
        autoComplete="current-password"
        secureTextEntry={hidden}
        style={[styles.style_pwd_input, { paddingRight: 80 }, inputStyle]}
        onChangeText={report}
        onBlur={(event) => {
          setFocused(false);
          onBlur?.(event);
        }}
        onFocus={(event) => {
          setFocused(true);
          // Comes before the parent's handler, so the parent has already received the empty text
          // when it hears of the focus.
          onClearRemembered();
          onFocus?.(event);
        }}
      />
      <View {...keepFocus} style={[styles.style_input_action, { width: 80, gap: 22 }]}>
        {!!value && focused && <ClearButton onPress={onClearTextEntry} />}
        {!remembered && (
          <TouchTarget
            reach={8.5}
            role="button"
            aria-label={hidden ? t('显示密码') : t('隐藏密码')}
            onPress={onSecureTextEntry}
          >
            <Image
              source={loadIcon(hidden ? 'icon_eye_off' : 'icon_eye')}
              style={styles.style_image}
              tintColor={color.hint}
            />
          </TouchTarget>
        )}
      </View>
    </View>
  );
}
