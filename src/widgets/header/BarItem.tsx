/*
 * Draws one header button, as a text or an icon, and decides the colour of header content. The
 * colour comes from the button's own options, then from the nearest `BarTint`, then from the
 * theme. `PageHeader` sets `BarTint` around its parts, and the title in `BarItems` uses the same
 * hook, so titles and buttons match without passing a colour down.
 */
import { createContext, use, useRef } from 'react';
import {
  type GestureResponderEvent,
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  Pressable,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  type View,
  type ViewStyle,
} from 'react-native';
import { AppTheme } from '#/core/theme';
import { font, size } from '#/core/tokens';
import { AppText } from '../AppText';

export interface BarOptions {
  tintColor?: string;
}

export interface BarItemProps<Navigation = unknown> {
  /**
   * Only passed on to `onPress`, so a handler that uses it depends on the caller setting it.
   */
  navigation?: Navigation;
  text?: string;
  /** Shown if there is no text. */
  imageSource?: ImageSourcePropType;
  /** Accessible name of the icon. */
  label?: string;
  /**
   * Also makes the button faint. A button without `onPress` can't be pressed either, but keeps its
   * full opacity.
   */
  disabled?: boolean;
  options?: BarOptions | null;
  /**
   * Applied after the tint, so a colour given here wins.
   */
  textStyle?: StyleProp<TextStyle>;
  imageStyle?: StyleProp<ImageStyle>;
  barItemsStyle?: StyleProp<ViewStyle>;
  /** Called with the tapped view, so that a menu can be placed beside it. */
  onPress?: (navigation: Navigation, event: GestureResponderEvent, pressed: View | null) => void;
}

/** The text colour for headers with their own background colour. */
export const BarTint = createContext<string | undefined>(undefined);

/**
 * Only null and undefined fall through to the next source. Under a `PageHeader` with a `ground`,
 * the context holds white, so a button without its own `tintColor` is white. Without a `ground`
 * the context is undefined, and the theme's colour is used.
 */
export const useBarTint = (options?: BarOptions | null): string => {
  const own = use(BarTint);
  return options?.tintColor ?? own ?? AppTheme.navBarTintColor;
};

/** A text or icon button in a page header. */
export function BarItem<Navigation>(props: BarItemProps<Navigation>) {
  const { navigation, text, imageSource, label, disabled, options, onPress } = props;
  const view = useRef<View>(null);
  const tint = useBarTint(options);
  return (
    <Pressable
      ref={view}
      role="button"
      aria-label={label}
      disabled={disabled || !onPress}
      style={({ pressed }) => [styles.item, props.barItemsStyle, (pressed || disabled) && styles.faint]}
      onPress={(event) => onPress?.(navigation as Navigation, event, view.current)}
    >
      {!!text && <AppText style={[styles.text, { color: tint }, props.textStyle]}>{text}</AppText>}
      {!text && imageSource && (
        <Image source={imageSource} style={[styles.image, props.imageStyle]} tintColor={tint} resizeMode="contain" />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  item: {
    minWidth: size.target,
    minHeight: size.target,
    paddingHorizontal: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  faint: { opacity: 0.5 },
  text: { fontSize: font.value },
  image: { width: 22, height: 22 },
});
