import { StyleSheet } from 'react-native';
import { color, font, radius, size } from '#/core/tokens';

const action = {
  position: 'absolute',
  right: 0,
  flexDirection: 'row',
  alignItems: 'center',
  justifyContent: 'flex-end',
} as const;
/** Slightly higher than its box, so that users with gloves hit it. */
const text = {
  height: size.target,
  marginVertical: (size.button - size.target) / 2,
  padding: 0,
  paddingRight: 60,
  fontSize: font.value,
  color: color.text,
} as const;

/** Styles for the inputs of the login and account pages, with buttons at the right end. */
export const styles = StyleSheet.create({
  style_input: { height: size.button, marginHorizontal: 20, marginTop: 12, backgroundColor: 'transparent' },
  style_input_action: { ...action, width: 60, height: size.button },
  style_image: { width: 27, height: 27 },
  style_image_captcha: { width: 100, height: 25, resizeMode: 'contain' },
  style_image_delete: { width: 18, height: 18 },
  style_input_submit: {
    height: 60,
    borderRadius: radius.card,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#333',
    color: color.white,
  },
  style_user_input: text,
  style_pwd_input: text,
});
