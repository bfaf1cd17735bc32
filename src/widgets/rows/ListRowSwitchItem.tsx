import { StyleSheet, View } from 'react-native';
import { color, font } from '#/core/tokens';
import { AppText } from '../AppText';
import { BimSwitch } from '../inputs/BimSwitch';
import { rowStyle } from './rowStyle';
import { SeparatorItem, type SeparatorKind } from './SeparatorItem';

interface Props {
  title: string;
  onValueChange: (value: boolean) => void;
  switchValue?: boolean;
  bottomSeparator?: SeparatorKind;
}

/** A row with a title and a switch. Only the switch reacts to taps. */
export function ListRowSwitchItem(props: Props) {
  return (
    <>
      <View style={styles.row}>
        <AppText style={styles.title}>{props.title}</AppText>
        <BimSwitch label={props.title} value={props.switchValue ?? false} onValueChange={props.onValueChange} />
      </View>
      <SeparatorItem type={props.bottomSeparator} />
    </>
  );
}

const styles = StyleSheet.create({
  row: rowStyle,
  title: { flex: 1, marginRight: 12, color: color.text, fontSize: font.title },
});
