/*
 * Draws a text field that keeps its own text and offers a clear button at the right end. Typing,
 * the clear button and the setters on the ref all go through `report`, which stores the text and
 * tells the parent. `defaultValue` counts only on the first render, so a later change from outside
 * has to come through the ref.
 */
import { type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import {
  type BlurEvent,
  type FocusEvent,
  type StyleProp,
  type TextInput,
  type TextInputProps,
  type TextStyle,
  View,
} from 'react-native';
import { t } from '#/core/i18n';
import { ClearButton } from './ClearButton';
import { keepFocus } from './keepFocus';
import { LineInput } from './LineInput';
import { styles } from './styles';

export interface TextInputNormalHandle {
  focus(): void;
  /** Clears the text, reports the change and focuses the field again. */
  onClearTextEntry(): void;
  /** Sets the text and reports the change. */
  onSetTextValue(text: string): void;
}

export interface TextInputNormalProps {
  ref?: Ref<TextInputNormalHandle>;
  placeholder: string;
  onBlur?: (event: BlurEvent) => void;
  onFocus?: (event: FocusEvent) => void;
  onChangeText: (text: string) => void;
  defaultValue?: string;
  inputStyle?: StyleProp<TextStyle>;
  readOnly?: boolean;
  keyboardType?: TextInputProps['keyboardType'];
  textContentType?: TextInputProps['textContentType'];
  autoFocus?: boolean;
  /** Maximum length. The default is that of account names, null allows any length. */
  maxLength?: number | null;
  /** Further buttons at the right end. */
  accessory?: ReactNode;
}

export function TextInputNormal(props: TextInputNormalProps) {
  const { ref, placeholder, onBlur, onFocus, onChangeText, defaultValue = '', inputStyle, readOnly, accessory } = props;
  // The default replaces only undefined. null passes through and becomes undefined at the input,
  // which then has no limit.
  const { maxLength = 32 } = props;
  const input = useRef<TextInput>(null);
  const [text, setText] = useState(defaultValue);
  // Starts as true, so a field with a default value shows the clear button even before its first
  // focus.
  const [focused, setFocused] = useState(true);

  // A lone line feed stands for the return key. The parent hears of it, but a field with 'abc'
  // still shows 'abc'.
  const report = (next: string) => {
    if (next !== '\n') setText(next);
    onChangeText(next);
  };
  const focus = () => input.current?.focus();
  const onClearTextEntry = () => {
    report('');
    focus();
  };
  // Without a dependency list the handle is renewed on every render, so `onSetTextValue` calls the
  // latest `onChangeText`.
  useImperativeHandle(ref, () => ({ focus, onClearTextEntry, onSetTextValue: report }));

  return (
    <View>
      <LineInput
        ref={input}
        value={text}
        placeholder={placeholder}
        maxLength={maxLength ?? undefined}
        readOnly={readOnly}
        returnKeyType="next"
        inputAccessoryViewButtonLabel={t('下一项')}
        keyboardType={props.keyboardType ?? 'default'}
        textContentType={props.textContentType}
        autoComplete={props.textContentType === 'username' ? 'username' : 'off'}
        autoFocus={props.autoFocus}
        style={inputStyle}
        onChangeText={report}
        onBlur={(event) => {
          setFocused(false);
          onBlur?.(event);
        }}
        onFocus={(event) => {
          setFocused(true);
          onFocus?.(event);
        }}
      />
      <View {...keepFocus} style={[styles.style_input_action, { width: 'auto', gap: 22 }]}>
        {!readOnly && !!text && focused && <ClearButton onPress={onClearTextEntry} />}
        {accessory}
      </View>
    </View>
  );
}
