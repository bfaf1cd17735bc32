import { StyleSheet } from 'react-native';
import { AppTheme } from '#/core/theme';
import { font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { TouchTarget } from '#/widgets/TouchTarget';

export function TextLink({ text, small, onPress }: { text: string; small?: boolean; onPress: () => void }) {
  return (
    <TouchTarget role="link" reach={{ x: 8, y: 0 }} style={styles.link} onPress={onPress}>
      <AppText style={[small ? styles.small : styles.text, { color: AppTheme.labelTextActionColor }]}>{text}</AppText>
    </TouchTarget>
  );
}

const styles = StyleSheet.create({
  link: { minHeight: 44, justifyContent: 'center' },
  text: { fontSize: font.body },
  small: { fontSize: font.note },
});
