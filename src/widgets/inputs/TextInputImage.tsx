/*
 * A captcha input: a `LineInput` with a button over its right end that shows the captcha picture,
 * or an icon while there is no address. Text and focus events go straight through to the input,
 * and a tap on the button asks the parent for another captcha, which arrives as a new `imageUrl`.
 */
import { type Ref, useImperativeHandle, useRef } from 'react';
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
import { keepFocus } from './keepFocus';
import { LineInput } from './LineInput';
import { styles } from './styles';

interface Props {
  /**
   * Gives the parent `focus` only, not the whole text input.
   */
  ref?: Ref<{ focus(): void }>;
  value?: string;
  placeholder: string;
  placeholderTextColor: string;
  onBlur?: (event: BlurEvent) => void;
  onFocus?: (event: FocusEvent) => void;
  /**
   * Also called with a single line feed when the return key is pressed, so don't store every value
   * as the text.
   */
  onChangeText: (text: string) => void;
  inputStyle?: StyleProp<TextStyle>;
  /** Address of the captcha picture. */
  imageUrl?: string | null;
  /** Called to load another captcha. */
  onImageClick: () => void;
}

export function TextInputImage({ ref, imageUrl, onImageClick, inputStyle, ...rest }: Props) {
  const input = useRef<TextInput>(null);
  // The empty list is enough, because `input.current` is read at the time of the call.
  useImperativeHandle(ref, () => ({ focus: () => input.current?.focus() }), []);
  // The input's right padding equals the button area's width of 120, so typed text doesn't run
  // under the picture. Change both together.
  return (
    <View>
      <LineInput ref={input} returnKeyType="done" {...rest} style={[{ paddingRight: 120 }, inputStyle]} />
      <View {...keepFocus} style={[styles.style_input_action, { width: 120 }]}>
        <TouchTarget
          reach={imageUrl ? { y: 10 } : 13}
          role="button"
          aria-label={t('换一张验证码')}
          onPress={(event) => {
            event?.preventDefault();
            onImageClick();
          }}
        >
          {imageUrl ? (
            <Image source={{ uri: imageUrl }} style={styles.style_image_captcha} />
          ) : (
            <Image
              source={loadIcon('icon_category_item_close')}
              style={styles.style_image_delete}
              tintColor={color.hint}
            />
          )}
        </TouchTarget>
      </View>
    </View>
  );
}
