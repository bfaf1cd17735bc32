import { type GestureResponderEvent, type ImageStyle, type StyleProp, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { size } from '#/core/tokens';
import { CheckIcon } from '../icons/CheckIcon';
import { TouchTarget } from '../TouchTarget';

interface Props<Selected> {
  /** Any truthy value counts as selected, for example a record. */
  selected?: Selected;
  /** Called with the current state, not the new one. */
  onSelect?: (event: GestureResponderEvent, selected: NoInfer<Selected> | false) => void;
  style?: StyleProp<ImageStyle>;
  label?: string;
}

const side = 16;
const room = 7;

/** The check box of a document row. The caller stores its state. */
export function DocCheckBoxView<Selected = boolean>({ selected, onSelect, style, label }: Props<Selected>) {
  return (
    <TouchTarget
      reach={(size.target - side) / 2 - room}
      role="checkbox"
      aria-checked={!!selected}
      aria-label={label ?? t('选择')}
      style={({ pressed }) => [styles.box, pressed && styles.pressed]}
      onPress={(event) => onSelect?.(event, selected ?? false)}
    >
      <CheckIcon selected={!!selected} style={[styles.mark, style]} />
    </TouchTarget>
  );
}

const styles = StyleSheet.create({
  box: { padding: room },
  pressed: { opacity: 0.5 },
  mark: { width: side, height: side },
});
