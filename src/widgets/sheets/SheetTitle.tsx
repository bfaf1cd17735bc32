/*
 * Draws the bar at the top of a sheet: a centred heading and a close button laid over its right
 * end. The button only reports the tap through `onClose`, and closing is up to the owner.
 */
import { Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { loadIcon } from '../icons/icons';
import { TouchTarget } from '../TouchTarget';

/** The title of a sheet, with a button that closes it without an answer. */
export function SheetTitle({ title, onClose }: { title?: string | null; onClose: () => void }) {
  return (
    <View style={styles.bar}>
      <AppText role="heading" style={styles.title} numberOfLines={3}>
        {title}
      </AppText>
      <TouchTarget reach={0} role="button" aria-label={t('关闭')} style={styles.close} onPress={onClose}>
        <Image source={loadIcon('icon_doc_close')} style={styles.icon} tintColor={color.textSecond} />
      </TouchTarget>
    </View>
  );
}

/**
 * The close button is outside the layout flow and covers `size.target + 4` at the right. The
 * padding is 4 more, so a long title never runs under it, and equal padding on both sides keeps
 * the title centred.
 */
const styles = StyleSheet.create({
  bar: {
    minHeight: 52,
    justifyContent: 'center',
    paddingHorizontal: size.target + 8,
    paddingVertical: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: color.lineDay,
  },
  title: { fontSize: font.title, fontWeight: 'bold', textAlign: 'center' },
  close: {
    position: 'absolute',
    right: 4,
    width: size.target,
    height: size.target,
    alignItems: 'center',
    justifyContent: 'center',
  },
  icon: { width: 20, height: 20 },
});
