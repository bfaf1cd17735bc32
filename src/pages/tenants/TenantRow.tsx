/*
 * Draws one pressable row with an icon, a name and a mark at its end. It holds no state: isCurrent
 * alone decides the border, the font weight and the mark, and a press goes straight to the
 * caller's onPress.
 */
import { Image, Pressable, StyleSheet } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, font, radius } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { asCurrent } from '#/widgets/asCurrent';
import { loadIcon } from '#/widgets/icons/icons';

interface Props {
  name: string;
  isCurrent: boolean;
  onPress: () => void;
}

/**
 * Later entries of the style array win, so the theme colour replaces the border colour of
 * styles.row for the current tenant.
 */
export function TenantRow({ name, isCurrent, onPress }: Props) {
  return (
    <Pressable
      role="button"
      {...asCurrent(isCurrent)}
      style={({ pressed }) => [
        styles.row,
        isCurrent && { borderColor: AppTheme.primaryColor },
        pressed && styles.pressed,
      ]}
      onPress={onPress}
    >
      <Image source={loadIcon('ORG_TYPE_COMPANY')} style={styles.icon} />
      <AppText style={[styles.name, isCurrent && styles.bold]}>{name}</AppText>
      <Image
        source={loadIcon(isCurrent ? 'icon_choose_list_selected' : 'icon_arrow_right_gray')}
        style={styles.mark}
        resizeMode="contain"
      />
    </Pressable>
  );
}

/**
 * The border always has its width of 1 but takes the colour of the row's background, so it stays
 * invisible until isCurrent recolours it, and the content does not shift.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 16,
    borderWidth: 1,
    borderColor: color.row,
    borderRadius: radius.card,
    backgroundColor: color.row,
  },
  pressed: { opacity: 0.6 },
  icon: { width: 36, height: 36 },
  name: { flex: 1, fontSize: font.title },
  bold: { fontWeight: 'bold' },
  mark: { width: 18, height: 18 },
});
