/*
 * Draws one row with an optional picture, the name, an optional badge and an optional button. The
 * entry decides which parts appear, and the row keeps its height of 54 unless `style` changes it.
 */
import { Image, type ImageStyle, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { loadIcon } from '../icons/icons';
import { TouchTarget } from '../TouchTarget';
import { itemBadge, type MenuTarget } from './ItemFace';

interface Props {
  /** With `onPress`, the row has a button at the right end. */
  item: MenuTarget & { onPress?: () => void };
  /** Icon of the button. The default is a settings wheel. */
  icon?: string;
  /** Accessible name of the button. */
  label?: string;
  /**
   * These styles come last in their style lists, so they override the defaults of the row, name,
   * picture and button.
   */
  style?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
  imageStyle?: StyleProp<ImageStyle>;
  actionStyle?: StyleProp<ViewStyle>;
}

/** The title row of a menu group. */
export function SectionGroupView({ item, icon, label = t('设置'), ...styled }: Props) {
  // No fallback is passed here. Without a picture the image is left out, and the name keeps its
  // left margin of 16 instead of the 5 it has beside an icon.
  const picture = loadIcon(item.icon);
  const badge = itemBadge(item);
  // The button's accessible name includes the entry's name, which tells the buttons of several
  // groups apart. A custom `icon` is drawn at 24 by 24, the default wheel at 14 by 13.
  return (
    <View style={[styles.row, styled.style]}>
      {picture && <Image source={picture} style={[styles.icon, styled.imageStyle]} resizeMode="contain" />}
      <AppText
        role="heading"
        numberOfLines={1}
        style={[styles.name, !!picture && styles.besideIcon, styled.titleStyle]}
      >
        {item.name}
      </AppText>
      {badge && <View style={styles.badge}>{badge}</View>}
      <View style={styles.fill} />
      {item.onPress && (
        <TouchTarget
          role="button"
          aria-label={`${label} ${item.name}`}
          reach={10}
          style={[styles.action, styled.actionStyle]}
          onPress={item.onPress}
        >
          <Image
            source={loadIcon(icon ?? 'icon5_she_zhi.png')}
            style={icon ? styles.actionIcon : styles.wheel}
            resizeMode="contain"
          />
        </TouchTarget>
      )}
    </View>
  );
}

/**
 * `fill` takes the free width and so pushes the button to the right end, while a long name shrinks
 * to its single line.
 */
const styles = StyleSheet.create({
  row: { height: 54, flexDirection: 'row', alignItems: 'center' },
  icon: { width: 20, height: 20, marginLeft: 16 },
  name: { flexShrink: 1, marginLeft: 16, color: color.textStrong, fontSize: font.value, fontWeight: 'bold' },
  besideIcon: { marginLeft: 5 },
  badge: { width: 30, height: 22, alignItems: 'flex-end', justifyContent: 'center' },
  fill: { flex: 1 },
  action: { minWidth: size.icon, minHeight: size.icon, margin: 16, alignItems: 'center', justifyContent: 'center' },
  actionIcon: { width: 24, height: 24 },
  wheel: { width: 14, height: 13 },
});
