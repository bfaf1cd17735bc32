/*
 * Shows a titled, scrollable list of plain strings in a pane at the right edge, on top of the
 * current page. The module keeps the key of the overlay it opened last, so opening and closing
 * need no component state and work from any caller. The close button in the pane goes through the
 * same function as a caller that closes it.
 */
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { t } from '#/core/i18n';
import { color, font, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { closeOverlay, openOverlay } from '#/widgets/overlay';

interface Props {
  title: string;
  items: readonly string[];
  onClose: () => void;
}

function SelectListPane({ title, items, onClose }: Props) {
  // The left inset is not read, because the pane lies at the right edge.
  const { top, bottom, right } = useSafeAreaInsets();
  return (
    <View style={[styles.pane, { paddingTop: top + 8, paddingBottom: bottom, paddingRight: right + 16 }]}>
      <AppText role="heading" style={styles.title}>
        {title}
      </AppText>
      <ScrollView style={styles.list}>
        {items.map((item, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two members can have the same name
          <View key={index} style={styles.row}>
            <AppText style={styles.text}>{item}</AppText>
          </View>
        ))}
      </ScrollView>
      <Pressable role="button" style={styles.close} onPress={onClose}>
        <AppText style={styles.text}>{t('关闭')}</AppText>
      </Pressable>
    </View>
  );
}

/**
 * Shared by openPane and closePane, so they handle one pane at a time.
 */
let key = '';
export const closePane = (): void => closeOverlay(key);

/** Shows a short list at the side while the meeting goes on. It replaces the list that was shown before. */
export const openPane = (title: string, items: readonly string[]): void => {
  // This must run before the key is overwritten. Otherwise the key of the earlier pane would be
  // lost and closePane could no longer reach it.
  closePane();
  key = openOverlay(<SelectListPane {...{ title, items }} onClose={closePane} />, {
    position: 'right',
    label: title,
  });
};

const styles = StyleSheet.create({
  pane: { flex: 1, width: 240, paddingLeft: 16, backgroundColor: color.white },
  title: { fontSize: font.value, fontWeight: 'bold', color: color.text, lineHeight: 40 },
  list: { flex: 1 },
  row: { minHeight: size.target, justifyContent: 'center', borderBottomWidth: 1, borderColor: color.line },
  text: { fontSize: font.value, color: color.text },
  close: { minHeight: 52, alignItems: 'center', justifyContent: 'center' },
});
