/*
 * Draws one stored account as a row with two separate touch areas, one that selects it and one
 * that deletes it. It keeps no state and leaves both actions to its parent.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';

interface Props {
  text: string;
  onSelected: () => void;
  onDelete: () => void;
}

export function SavedUserRow({ text, onSelected, onDelete }: Props) {
  // The areas lie side by side and not inside each other, so a press on the bin doesn't select the
  // account too. The bin's label contains the name, since otherwise a screen reader would read the
  // same words for every row.
  return (
    <View style={styles.row}>
      <Pressable role="button" style={({ pressed }) => [styles.name, pressed && styles.pressed]} onPress={onSelected}>
        <AppText style={styles.text}>{text}</AppText>
      </Pressable>
      <Pressable role="button" aria-label={`${t('删除')} ${text}`} style={styles.remove} onPress={onDelete}>
        <Image source={loadIcon('icon_delete')} style={styles.icon} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    minHeight: size.choiceRow,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: color.lineDay,
  },
  name: { flex: 1, justifyContent: 'center', paddingHorizontal: 20, paddingVertical: 10 },
  pressed: { backgroundColor: color.line },
  text: { fontSize: font.value },
  remove: { width: 64, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 20, height: 20 },
});
