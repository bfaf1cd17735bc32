import { Image, Pressable, StyleSheet } from 'react-native';
import { color, font, size, space } from '#/core/tokens';
import { AppText } from '../AppText';
import { loadIcon } from '../icons';

interface Props {
  title: string;
  count?: number;
  open: boolean;
  onPress: () => void;
}

/** The title of rows that open and close. */
export const FoldingTitle = ({ title, count, open, onPress }: Props) => (
  <Pressable role="button" aria-expanded={open} style={styles.bar} onPress={onPress}>
    <Image source={loadIcon('icon_arrow_right_gray')} style={[styles.arrow, open && styles.down]} />
    <AppText numberOfLines={2} style={styles.title}>
      {title}
    </AppText>
    <AppText style={styles.count}>{count}</AppText>
  </Pressable>
);

const styles = StyleSheet.create({
  bar: {
    minHeight: size.choiceRow,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: space.row,
    paddingVertical: 8,
    outlineOffset: -2,
  },
  arrow: { width: 16, height: 16 },
  down: { transform: [{ rotate: '90deg' }] },
  title: { flex: 1, fontSize: font.value },
  count: { color: color.hint, fontSize: font.body },
});
