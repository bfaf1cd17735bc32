import { Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

interface Props<Mode> {
  modes: Mode[];
  chosen: Mode;
  onSwitch: () => void;
}

/** Tabs for the two ways to log in. */
export function ModeChoice<Mode extends { name: string }>({ modes, chosen, onSwitch }: Props<Mode>) {
  return (
    <View role="tablist" style={styles.row}>
      {modes.map((mode) => {
        const active = mode === chosen;
        return (
          <Pressable
            key={mode.name}
            role="tab"
            aria-selected={active}
            style={styles.tab}
            onPress={() => !active && onSwitch()}
          >
            <AppText style={[styles.text, active && styles.active]}>{t(mode.name)}</AppText>
            <View style={[styles.mark, active && { backgroundColor: AppTheme.primaryColor }]} />
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: 24, marginBottom: 20 },
  tab: { flexShrink: 1, minHeight: size.target, justifyContent: 'flex-end', gap: 4 },
  text: { color: color.hint, fontSize: font.value },
  active: { color: color.textStrong, fontSize: font.dialogButton, fontWeight: 'bold' },
  mark: { width: 24, height: 3, borderRadius: 2 },
});
