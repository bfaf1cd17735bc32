import { Fragment } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { pressGuard } from '#/widgets/pressGuard';

export interface FootAction {
  text: string;
  /** The page's main action. */
  primary?: boolean;
  /** Of a main action's ground, or of another action's text that should catch the eye. */
  color?: string;
  /** Of the bar's width. */
  share?: number;
  onPress: () => void;
}

const guard = pressGuard(600);

/** What can be done with the page above it, where a thumb reaches it. Without actions there is no bar. */
export function FootBar({ actions }: { actions: readonly FootAction[] }) {
  const { bottom } = useSafeAreaInsets();
  if (!actions.length) return null;
  return (
    <View style={[styles.bar, { paddingBottom: bottom }]}>
      <View style={styles.buttons}>
        {actions.map(({ text, primary, color: tint, share = 1, onPress }, index) => (
          <Fragment key={text}>
            {index > 0 && <View style={styles.divider} />}
            <Pressable
              role="button"
              style={({ pressed }) => [
                styles.button,
                { flex: share },
                primary && { backgroundColor: pressed ? AppTheme.btnPressedColor : (tint ?? AppTheme.primaryColor) },
                pressed && !primary && styles.pressed,
              ]}
              onPress={() => guard(onPress)}
            >
              <AppText
                style={[
                  styles.text,
                  (primary || tint) && styles.strong,
                  { color: primary ? color.white : (tint ?? color.textSecond) },
                ]}
              >
                {text}
              </AppText>
            </Pressable>
          </Fragment>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { borderTopWidth: 1, borderColor: color.lineDay, backgroundColor: color.white },
  buttons: { width: '100%', maxWidth: 840, alignSelf: 'center', flexDirection: 'row' },
  divider: { width: 1, backgroundColor: color.lineDay },
  button: { minHeight: 52, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 8, outlineOffset: -2 },
  pressed: { backgroundColor: color.line },
  text: { fontSize: font.value, textAlign: 'center' },
  strong: { fontWeight: 'bold' },
});
