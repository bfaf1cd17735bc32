import { Pressable, StyleSheet } from 'react-native';
import { AppTheme } from '#/core/theme';
import { font, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

interface Props {
  text: string;
  /** Accessible name, for texts that don't say what the action applies to. */
  label?: string;
  onPress: () => void;
}

/** An action beside the title of the section to which it belongs. */
export const TextAction = ({ text, label, onPress }: Props) => (
  <Pressable role="button" aria-label={label} style={styles.action} onPress={onPress}>
    <AppText style={{ color: AppTheme.labelTextActionColor, fontSize: font.body }}>{text}</AppText>
  </Pressable>
);

const styles = StyleSheet.create({
  action: { minWidth: size.target, minHeight: size.target, justifyContent: 'center', paddingHorizontal: space.row },
});
