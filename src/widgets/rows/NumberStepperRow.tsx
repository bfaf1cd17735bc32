import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { color, font } from '#/core/tokens';
import { AppText } from '../AppText';
import { NumberStepper, type NumberStepperProps } from './NumberStepper';
import { rowStyle } from './rowStyle';
import { SeparatorItem, type SeparatorKind } from './SeparatorItem';

interface Props extends Omit<NumberStepperProps, 'label'> {
  title?: string;
  /** The unit after the number. */
  extTitle?: string;
  extendsContent?: ReactNode;
  bottomSeparator?: SeparatorKind;
  contentStyle?: StyleProp<ViewStyle>;
}

/** A row with a title and a number with minus and plus buttons. */
export function NumberStepperRow({
  title = '',
  extTitle,
  extendsContent,
  bottomSeparator,
  contentStyle,
  ...stepper
}: Props) {
  return (
    <>
      <View style={[styles.row, contentStyle]}>
        <AppText style={styles.title}>{title}</AppText>
        <NumberStepper {...stepper} label={title} />
        {!!extTitle && <AppText style={styles.unit}>{extTitle}</AppText>}
        {extendsContent}
      </View>
      <SeparatorItem type={bottomSeparator} />
    </>
  );
}

const styles = StyleSheet.create({
  row: { ...rowStyle, flexWrap: 'wrap', justifyContent: 'flex-end', paddingVertical: 4 },
  title: { flexGrow: 1, color: color.text, fontSize: font.title },
  unit: { marginLeft: 6, fontSize: font.value },
});
