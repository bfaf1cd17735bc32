import { useState } from 'react';
import { Pressable, StyleSheet, TextInput, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, maxFontScale, radius, size } from '#/core/tokens';
import { AppText } from '../AppText';

export interface NumberStepperProps {
  /** Accessible name, which says what the number counts. */
  label?: string;
  /** 0 is shown as an empty field. */
  value: number;
  step?: number;
  min?: number;
  max?: number;
  /** Whether the minus button is enabled. */
  enableMin?: boolean;
  /** Called only for changes by the user, so that passing the value back causes no loop. */
  onItemUpdate: (value: number) => void;
}

const fieldText = (value: number) => (value === 0 ? '' : String(value));

/** Drops the decimals. */
const whole = (typed: string): number => Math.floor(Number.parseFloat(typed) || 0);

/**
 * A number with minus and plus buttons, which can also be typed. Typed numbers are limited to `min` and `max` when the
 * user leaves the field.
 */
export function NumberStepper(props: NumberStepperProps) {
  const { label = '', value, step = 1, min = 0, max = 9999, enableMin = value > min, onItemUpdate } = props;
  const [typed, setTyped] = useState<string | null>(null);

  const report = (next: number) => {
    if (next !== value) onItemUpdate(next);
  };
  /** On phones, the field keeps the focus when a button is tapped, so continue from the typed number. */
  const move = (by: number) => {
    report(Math.min(max, Math.max(min, (typed === null ? value : whole(typed)) + by)));
    setTyped(null);
  };
  const button = (sign: '-' | '+', name: string, enabled: boolean) => (
    <Pressable
      role="button"
      aria-label={`${label} ${name}`.trim()}
      disabled={!enabled}
      style={({ pressed }) => [styles.button, pressed && styles.pressed, !enabled && styles.faint]}
      onPress={() => move(sign === '-' ? -step : step)}
    >
      <AppText style={styles.sign}>{sign}</AppText>
    </Pressable>
  );
  return (
    <View style={styles.stepper}>
      {button('-', t('减少'), enableMin)}
      <TextInput
        aria-label={label}
        style={styles.field}
        inputMode="numeric"
        maxLength={String(max).length}
        maxFontSizeMultiplier={maxFontScale}
        placeholder="0"
        placeholderTextColor={color.hint}
        value={typed ?? fieldText(value)}
        selectTextOnFocus
        onFocus={() => setTyped(fieldText(value))}
        onChangeText={(text) => {
          const next = text.replace(/[^\d.,]/g, '');
          setTyped(next);
          const number = whole(next);
          if (number >= min && number <= max) report(number);
        }}
        onBlur={() => {
          if (typed !== null) report(Math.min(max, Math.max(min, whole(typed))));
          setTyped(null);
        }}
      />
      {button('+', t('增加'), value < max)}
    </View>
  );
}

const styles = StyleSheet.create({
  stepper: { flexDirection: 'row', alignItems: 'center', borderRadius: radius.card, backgroundColor: color.page },
  button: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
  pressed: { backgroundColor: color.lineDay },
  faint: { opacity: 0.3 },
  sign: { fontSize: 22 },
  field: {
    width: size.target,
    minHeight: size.target,
    padding: 0,
    textAlign: 'center',
    color: color.text,
    fontSize: font.value,
  },
});
