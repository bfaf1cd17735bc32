import type { ReactNode } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';
import { View } from 'react-native';
import { color, font } from '#/core/tokens';
import { QRNListRow } from '#/widgets/rows/QRNListRow';
import type { SeparatorKind } from '#/widgets/rows/SeparatorItem';

interface Props {
  title?: string;
  content?: ReactNode;
  /** Shown in grey if there is no content. */
  placeholder?: string;
  placeholderStyle?: StyleProp<TextStyle>;
  topSeparator?: SeparatorKind;
  bottomSeparator?: SeparatorKind;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
}

/** A row that shows the current choice. A tap opens the picker. */
export const SelectDetailRow = ({ title = '', content, placeholder = '', placeholderStyle, ...props }: Props) => (
  <View style={props.style}>
    <QRNListRow>
      <QRNListRow.Item
        title={title}
        titleStyle={{ color: color.text }}
        detail={content || placeholder}
        detailStyle={content ? undefined : [{ color: color.hint, fontSize: font.value }, placeholderStyle]}
        topSeparator={props.topSeparator ?? 'none'}
        bottomSeparator={props.bottomSeparator ?? 'full'}
        onPress={props.onPress}
      />
    </QRNListRow>
  </View>
);
