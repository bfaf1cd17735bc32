import type { ReactNode } from 'react';
import {
  type GestureResponderEvent,
  Image,
  Pressable,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { color, font } from '#/core/tokens';
import { AppText } from '../AppText';
import { loadIcon } from '../icons/icons';
import { rowStyle } from './rowStyle';
import { SeparatorItem, type SeparatorKind } from './SeparatorItem';

interface ListRowItemProps {
  title: string;
  /** A text fills the rest of the row. A view is shown unchanged. */
  detail?: ReactNode;
  onPress?: ((event: GestureResponderEvent) => void) | null;
  topSeparator?: SeparatorKind;
  bottomSeparator?: SeparatorKind;
  titleStyle?: StyleProp<TextStyle>;
  hideArrow?: boolean;
  ellipsizeMode?: 'head' | 'middle' | 'tail' | 'clip';
  /** Maximum number of lines for the detail. 0 for no limit. */
  numberOfLines?: number;
  detailStyle?: StyleProp<TextStyle>;
  containerStyle?: StyleProp<ViewStyle>;
  disabled?: boolean;
  /** The detail handles touches itself, for example a text field, so the row is no button. */
  detailTouchable?: boolean;
}

/** A row with a title, a detail and an arrow. */
export function ListRowItem(props: ListRowItemProps) {
  const { title, detail = '', onPress, disabled = false, detailTouchable = false } = props;
  return (
    <>
      <SeparatorItem type={props.topSeparator} />
      <Pressable
        role={onPress ? 'button' : undefined}
        disabled={disabled}
        accessible={!detailTouchable}
        tabIndex={onPress && !disabled ? 0 : -1}
        style={({ pressed }) => [styles.row, pressed && !detailTouchable && styles.pressed, props.containerStyle]}
        onPress={(event) => {
          event.preventDefault();
          onPress?.(event);
        }}
      >
        <AppText style={[styles.title, props.titleStyle]}>{title}</AppText>
        {typeof detail === 'string' ? (
          <AppText
            style={[styles.detail, props.detailStyle]}
            ellipsizeMode={props.ellipsizeMode ?? 'tail'}
            numberOfLines={props.numberOfLines ?? 0}
          >
            {detail}
          </AppText>
        ) : (
          detail
        )}
        {!props.hideArrow && <Image source={loadIcon('icon_arrow_right_gray')} style={styles.arrow} />}
      </Pressable>
      <SeparatorItem type={props.bottomSeparator} />
    </>
  );
}

const styles = StyleSheet.create({
  row: rowStyle,
  pressed: { backgroundColor: color.line },
  title: { color: color.text, fontSize: font.title },
  detail: { flex: 1, marginLeft: 12, color: color.text, fontSize: font.value, textAlign: 'right' },
  arrow: { width: 16, height: 16, marginLeft: 4 },
});
