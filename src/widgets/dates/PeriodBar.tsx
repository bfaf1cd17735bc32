/*
 * Draws a title between two arrows and keeps no state. A press on an arrow passes -1 or 1 to the
 * caller, which works out the new period and hands back a new title and new limits.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { color, font, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { loadIcon } from '../icons/icons';

interface Props {
  title: string;
  /** Accessible names of the arrows, such as "上个月" and "下个月". */
  back: string;
  forward: string;
  /**
   * The caller decides this for the current period, so both flags have to be worked out again
   * after each step.
   */
  canGoBack: boolean;
  canGoForward: boolean;
  onStep: (step: -1 | 1) => void;
  /**
   * Without it, the title is plain text: it has no button role and does not react to a press.
   */
  onTitlePress?: () => void;
}

/** The month or year of a calendar, between two arrows. */
export function PeriodBar(props: Props) {
  // A disabled arrow stays in place, only fainter, so the title does not move at the limits. Both
  // icons get the same tint, whatever the colours of their images.
  const arrow = (step: -1 | 1, label: string, enabled: boolean) => (
    <Pressable
      role="button"
      aria-label={label}
      disabled={!enabled}
      style={[styles.arrow, !enabled && styles.faint]}
      onPress={() => props.onStep(step)}
    >
      <Image
        source={loadIcon(step < 0 ? 'icon_back_black' : 'icon_arrow_right_gray')}
        style={styles.icon}
        tintColor={color.text}
      />
    </Pressable>
  );
  // The live region lets a screen reader announce the new title after a step, while the focus
  // stays on the arrow.
  return (
    <View style={styles.bar}>
      {arrow(-1, props.back, props.canGoBack)}
      <Pressable
        role={props.onTitlePress ? 'button' : undefined}
        disabled={!props.onTitlePress}
        style={styles.title}
        onPress={props.onTitlePress}
      >
        <AppText style={styles.text} aria-live="polite">
          {props.title}
        </AppText>
      </Pressable>
      {arrow(1, props.forward, props.canGoForward)}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center' },
  arrow: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
  faint: { opacity: 0.25 },
  icon: { width: 20, height: 20 },
  title: { flex: 1, minHeight: size.target, alignItems: 'center', justifyContent: 'center' },
  text: { fontSize: font.value, fontWeight: 'bold' },
});
