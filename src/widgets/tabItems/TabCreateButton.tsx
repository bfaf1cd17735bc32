import { Image, StyleSheet, View } from 'react-native';
import { AppTheme } from '#/core/theme';
import { platformName } from '#/platform/client';
import { loadIcon } from '../icons/icons';

/** Height of the button's area, and the distance of the icon from its top. */
const boxes = {
  ios: { height: 70, paddingTop: 20 },
  android: { height: 70, paddingTop: 10 },
  web: { height: 44, justifyContent: 'flex-end' },
} as const;

/** The raised plus button of a bottom tab bar. The bar handles its tap. */
export const TabCreateButton = () => (
  <View style={[styles.box, boxes[platformName]]}>
    <View style={[styles.button, { backgroundColor: AppTheme.primaryColor }]}>
      <Image source={loadIcon('icon_module_create_white')} style={styles.plus} resizeMode="contain" />
    </View>
  </View>
);

const styles = StyleSheet.create({
  box: { width: 70, paddingLeft: 4.5 },
  button: { width: 61, height: 61, borderRadius: 31, alignItems: 'center', justifyContent: 'center' },
  plus: { width: 32, height: 32 },
});
