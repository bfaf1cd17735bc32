/*
 * Draws a pressable bar with an arrow, a title and an optional accessory. Plain strings and
 * numbers get the bar's own text styles, while other nodes are shown as they are. A count of 0 is
 * shown too, since the check is on the type.
 */
import type { ReactNode } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { color, font, size, space } from '#/core/tokens';
import { AppText } from '../AppText';
import { loadIcon } from '../icons/icons';

interface Props {
  title: ReactNode;
  /** Shown at the right end. */
  accessory?: ReactNode;
  /**
   * The caller keeps this state and has to change it in `onPress`.
   */
  open: boolean;
  onPress: () => void;
}

/** The title of a group of rows that opens and closes. */
export const FoldingTitle = ({ title, accessory, open, onPress }: Props) => (
  <Pressable role="button" aria-expanded={open} style={styles.bar} onPress={onPress}>
    <Image source={loadIcon('icon_arrow_right_gray')} style={[styles.arrow, open && styles.down]} />
    {typeof title === 'string' ? (
      <AppText numberOfLines={2} style={styles.title}>
        {title}
      </AppText>
    ) : (
      <View style={styles.title}>{title}</View>
    )}
    {typeof accessory === 'number' ? <AppText style={styles.count}>{accessory}</AppText> : accessory}
  </Pressable>
);

/**
 * The arrow is turned by 90 degrees when open. The title takes the free width and so pushes the
 * accessory to the right end.
 */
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
