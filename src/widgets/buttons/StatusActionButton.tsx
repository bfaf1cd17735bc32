import { isValidElement, type ReactNode, type Ref, useId, useImperativeHandle, useState } from 'react';
import {
  type GestureResponderEvent,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { AppTheme } from '#/core/theme';
import { color as colours, font, radius, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { TouchTarget } from '../TouchTarget';
import { callOnceInInterval } from '../touches';

interface NativeProps {
  style?: StyleProp<ViewStyle>;
}

export interface StatusActionButtonHandle {
  /** Changes the look without rendering the page again. */
  setNativeProps(props: NativeProps): void;
}

interface Props {
  ref?: Ref<StatusActionButtonHandle>;
  text: ReactNode | (() => ReactNode);
  /** Accessible name, if the text alone is not clear. It has to contain the text. */
  label?: string;
  /** Without it, the button is a static label. */
  onClick?: ((event: GestureResponderEvent) => void) | null;
  color?: string;
  disabled?: boolean;
  noShadow?: boolean;
  textStyle?: StyleProp<TextStyle>;
  style?: StyleProp<ViewStyle>;
  /** Only a double tap on this button is ignored. By default, all buttons of this type share one pause. */
  callOnce?: boolean;
  /** Accepts every tap, however fast. */
  disabledCallOnce?: boolean;
}

/** Defaults for the given style: round ends, a border of one device pixel and a shadow in the background colour. */
const completeStyle = (style: StyleProp<ViewStyle>): StyleProp<ViewStyle> => {
  const given = StyleSheet.flatten(style);
  if (!given) return null;
  const { height = size.buttonSmall, backgroundColor, borderColor } = given;
  return [
    { borderRadius: typeof height === 'number' ? height / 2 : 0 },
    !!backgroundColor && { shadowColor: backgroundColor },
    !!borderColor && { borderWidth: StyleSheet.hairlineWidth },
    given,
  ];
};

/** The compact rounded button of rows, dialogs and cards. */
export function StatusActionButton(props: Props) {
  const { ref, text, onClick, color, disabled = false, noShadow, textStyle, style, callOnce, disabledCallOnce } = props;
  const [native, setNative] = useState<NativeProps>({});
  const id = useId();
  useImperativeHandle(ref, () => ({ setNativeProps: (next) => setNative((last) => ({ ...last, ...next })) }), []);

  const content = typeof text === 'function' ? text() : text;
  const label = isValidElement(content)
    ? content
    : !!content && (
        <AppText
          numberOfLines={1}
          style={[styles.text, { color: AppTheme.btnPrimaryColor }, onClick && textStyle, !!color && { color }]}
        >
          {content}
        </AppText>
      );

  if (!onClick) return <View style={[styles.button, styles.shadow, completeStyle(style)]}>{label}</View>;
  const { height } = StyleSheet.flatten(style) ?? {};
  const drawn = typeof height === 'number' ? height : size.buttonSmall;
  return (
    <TouchTarget
      // One more point, because the border reduces the area.
      reach={{ x: 4, y: Math.max(0, (size.target - drawn) / 2) + 1 }}
      role="button"
      aria-label={props.label}
      disabled={disabled}
      style={({ pressed }) => [
        styles.button,
        !noShadow && styles.shadow,
        completeStyle(style),
        native.style,
        (pressed || disabled) && styles.faint,
      ]}
      onPress={(event) => {
        event?.preventDefault();
        if (disabledCallOnce) onClick(event);
        else callOnceInInterval(event, () => onClick(event), callOnce ? id : 'StatusActionButton');
      }}
    >
      {label}
    </TouchTarget>
  );
}

const styles = StyleSheet.create({
  button: {
    height: size.buttonSmall,
    borderRadius: radius.buttonSmall,
    paddingHorizontal: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colours.white,
  },
  shadow: {
    shadowColor: colours.black,
    shadowOffset: { width: 0, height: 1 },
    shadowOpacity: 0.2,
    shadowRadius: 3,
    elevation: 2,
  },
  faint: { opacity: 0.5 },
  text: { fontSize: font.body },
});
