/*
 * Draws a search input with an icon, and a clear button while there is text. The component holds
 * no text itself: each edit goes out through `onChangeText`, and the caller must pass the new text
 * back as `value`. Clearing takes the same path with an empty string.
 */
import type { Ref } from 'react';
import { Image, type StyleProp, StyleSheet, TextInput, type TextInputProps, View, type ViewStyle } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, maxFontScale, size } from '#/core/tokens';
import { loadIcon } from '../icons/icons';
import { ClearButton } from '../inputs/ClearButton';

interface Props extends Pick<TextInputProps, 'autoFocus' | 'onFocus'> {
  ref?: Ref<TextInput>;
  value: string;
  placeholder?: string;
  onChangeText: (text: string) => void;
  /**
   * Gets the `value` prop at the time of submitting, not the text of the native event.
   */
  onSubmit?: (text: string) => void;
  style?: StyleProp<ViewStyle>;
}

/** The rounded search field. */
export const SearchField = ({ value, placeholder = t('搜索'), onChangeText, onSubmit, style, ...input }: Props) => (
  <View style={[styles.box, style]}>
    <Image source={loadIcon('icon_main_search')} style={styles.icon} tintColor={color.hint} />
    <TextInput
      {...input}
      role="searchbox"
      aria-label={placeholder}
      placeholder={placeholder}
      placeholderTextColor={color.hint}
      maxFontSizeMultiplier={maxFontScale}
      returnKeyType="search"
      autoCorrect={false}
      autoCapitalize="none"
      style={styles.input}
      value={value}
      onChangeText={onChangeText}
      onSubmitEditing={() => onSubmit?.(value)}
    />
    {!!value && <ClearButton onPress={() => onChangeText('')} />}
  </View>
);

/**
 * The input's height and its two margins add up to `size.button`, so the box keeps its height and
 * half of it gives round ends.
 */
const styles = StyleSheet.create({
  box: {
    minHeight: size.button,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 14,
    borderRadius: size.button / 2,
    backgroundColor: color.page,
  },
  icon: { width: 18, height: 18 },
  input: {
    flex: 1,
    minWidth: 0,
    minHeight: size.target,
    marginVertical: (size.button - size.target) / 2,
    color: color.text,
    fontSize: font.body,
    outlineWidth: 0,
  },
});
