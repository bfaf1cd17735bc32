import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { color, font } from '#/core/tokens';
import { AppText } from '../AppText';
import { BimSwitch } from '../progress/BimSwitch';
import { rowStyle } from './rowStyle';
import { SeparatorItem, type SeparatorKind } from './SeparatorItem';

interface Props {
  title: string;
  onValueChange: (value: boolean) => void;
  switchValue?: boolean;
  topSeparator?: SeparatorKind;
  bottomSeparator?: SeparatorKind;
  titleStyle?: StyleProp<TextStyle>;
}

/** A row with a title and a switch; only the switch takes presses. */
export function ListRowSwitchItem(props: Props) {
  return (
    <>
      <SeparatorItem type={props.topSeparator} />
      <View style={styles.row}>
        <AppText style={[styles.title, props.titleStyle]}>{props.title}</AppText>
        <BimSwitch label={props.title} value={props.switchValue ?? false} onValueChange={props.onValueChange} />
      </View>
      <SeparatorItem type={props.bottomSeparator} />
    </>
  );
}

const styles = StyleSheet.create({
  row: rowStyle,
  title: { flex: 1, marginRight: 12, color: color.black, fontSize: font.title },
});
