import type { ReactNode, Ref } from 'react';
import {
  Image,
  type LayoutChangeEvent,
  Pressable,
  type StyleProp,
  StyleSheet,
  type View,
  type ViewStyle,
} from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { loadIcon } from '../icons/icons';

interface Props {
  ref?: Ref<View>;
  text: string;
  /** True while its pane or menu is open. Undefined if it opens a page. */
  isOpen?: boolean;
  /** The cell always has a choice, and shows it. */
  isAnswer?: boolean;
  icon?: string;
  style?: StyleProp<ViewStyle>;
  onLayout?: (event: LayoutChangeEvent) => void;
  onPress: () => void;
  /** Shown between the text and the icon. */
  chosen?: ReactNode;
  /** Shown after the icon. */
  children?: ReactNode;
}

/** A cell of a filter bar. */
export function FilterCell({ ref, text, isOpen, isAnswer, icon = 'icon_gray_trangle_down', ...props }: Props) {
  const { style = styles.wide, onLayout, onPress, chosen, children } = props;
  const tint = isOpen || isAnswer ? AppTheme.primaryColor : color.textSecond;
  return (
    <Pressable
      ref={ref}
      role="button"
      aria-expanded={isOpen}
      style={({ pressed }) => [styles.cell, style, pressed && styles.pressed]}
      onLayout={onLayout}
      onPress={onPress}
    >
      <AppText numberOfLines={1} style={[styles.text, { color: tint }]}>
        {text}
      </AppText>
      {chosen}
      <Image source={loadIcon(icon)} style={styles.icon} tintColor={tint} />
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  wide: { flex: 1 },
  cell: {
    minHeight: size.target,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 5,
    backgroundColor: color.white,
  },
  pressed: { opacity: 0.6 },
  text: { flexShrink: 1, fontSize: font.body },
  icon: { width: 11, height: 11 },
});
