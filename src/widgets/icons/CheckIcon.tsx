import { Image, type ImageStyle, type StyleProp, StyleSheet } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { loadIcon } from './icons';

interface Props {
  selected?: boolean;
  /** Shows a dot, for lists in which only one entry can be chosen. */
  single?: boolean;
  /** The width also sets the size of the white disc behind the mark. */
  style?: StyleProp<ImageStyle>;
}

/** The check mark of lists, pickers and consent boxes. */
export function CheckIcon({ selected, single, style }: Props) {
  if (!selected) {
    return <Image source={loadIcon('icon5_item_unselected')} style={[styles.icon, styles.open, style]} />;
  }
  const { width } = StyleSheet.flatten(style) ?? {};
  const disc = typeof width === 'number' && { borderRadius: width / 2, backgroundColor: color.white };
  return (
    <Image
      source={loadIcon(single ? 'icon5_item_half_selected' : 'icon5_item_selected')}
      style={[styles.icon, { tintColor: AppTheme.imageTintColor }, disc, style]}
    />
  );
}

const styles = StyleSheet.create({
  icon: { width: 20, height: 20 },
  open: { tintColor: color.control },
});
