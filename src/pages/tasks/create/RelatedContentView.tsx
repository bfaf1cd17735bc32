/*
 * Draws the name of a task's subject beside a button that removes or restores it. The row keeps no
 * state of its own: it reports the wish to change, and looks different only once the parent passes
 * a new `isKept`. A removed subject stays visible, struck through, so that it can be restored.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

interface Props {
  name: string;
  /** Whether it is sent with the task. */
  isKept: boolean;
  /**
   * Not called for a removed subject, whose link is disabled.
   */
  onOpen: () => void;
  /**
   * Receives the new value: false on removal, true on restoring.
   */
  onChange: (isKept: boolean) => void;
}

/** The subject of a new task. The user can open it, remove it and restore it. */
export const RelatedContentView = ({ name, isKept, onOpen, onChange }: Props) => (
  <View style={styles.row}>
    <Pressable role="link" disabled={!isKept} style={styles.name} onPress={onOpen}>
      <AppText style={[styles.text, isKept ? { color: AppTheme.primaryColor } : styles.removed]}>{name}</AppText>
    </Pressable>
    <Pressable role="button" style={styles.button} onPress={() => onChange(!isKept)}>
      <AppText style={styles.buttonText}>{isKept ? t('移除') : t('恢复')}</AppText>
    </Pressable>
  </View>
);

const styles = StyleSheet.create({
  row: { minHeight: size.row, flexDirection: 'row', alignItems: 'center', backgroundColor: color.row },
  name: { flex: 1, minHeight: size.target, justifyContent: 'center', paddingLeft: space.row },
  text: { fontSize: font.value },
  removed: { color: color.hint, textDecorationLine: 'line-through' },
  button: { minHeight: size.target, justifyContent: 'center', paddingHorizontal: space.row },
  buttonText: { color: color.textSecond, fontSize: font.body },
});
