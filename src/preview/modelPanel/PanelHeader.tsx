/*
 * Draws the top row of a side panel: a title cut to one line and a close button, which hides the
 * panel unless the caller passes its own handler.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { hideModelPannel } from './sidePanel';

/**
 * A passed `onClose` replaces the default entirely, so it must hide the panel itself if that is
 * wanted.
 */
export const PanelHeader = ({ title, onClose = hideModelPannel }: { title: string; onClose?: () => void }) => (
  <View style={styles.header}>
    <AppText role="heading" style={styles.title} numberOfLines={1}>
      {title}
    </AppText>
    <Pressable role="button" aria-label={t('关闭')} style={styles.close} onPress={onClose}>
      <Image source={loadIcon('icon_model_tree_close')} style={styles.icon} />
    </Pressable>
  </View>
);

/**
 * The close button stretches to the full height of the row, so the area that reacts to a tap is
 * not limited to the icon.
 */
const styles = StyleSheet.create({
  header: {
    minHeight: size.header,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: space.settings,
    borderBottomWidth: 1,
    borderColor: color.line,
  },
  title: { flex: 1, fontSize: font.value, fontWeight: 'bold', color: color.text },
  close: { width: size.header, alignSelf: 'stretch', alignItems: 'center', justifyContent: 'center' },
  icon: { width: size.icon, height: size.icon },
});
