/*
 * Draws a dialog's title with a close button beside it. A press only calls `onClose`, so removing
 * the dialog is up to the caller.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { color, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { loadIcon } from '../icons/icons';
import { buttonStyles } from './actions';

export function DialogTitleBar({ title, onClose }: { title: string; onClose: () => void }) {
  return (
    <View style={styles.bar}>
      <AppText style={[buttonStyles().style_title, styles.title]}>{title}</AppText>
      <Pressable style={styles.close} role="button" aria-label="close" onPress={onClose}>
        <Image source={loadIcon('icon_doc_close')} style={styles.icon} tintColor={color.textSecond} />
      </Pressable>
    </View>
  );
}

/**
 * The title takes the free width and so keeps the button at the right edge. The icon is 20 wide,
 * but the whole `size.target` square reacts to touch.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 16,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: color.lineDay,
  },
  title: { flex: 1, paddingVertical: 12 },
  close: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 20, height: 20 },
});
