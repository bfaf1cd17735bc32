import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { NumberStepperRow } from '#/widgets/rows/NumberStepperRow';
import type { SeparatorKind } from '#/widgets/rows/SeparatorItem';
import { useEditableValue } from '#/widgets/useEditableValue';
import type { FieldViewProps } from '../engine';

interface Props extends Pick<FieldViewProps<number>, 'value'> {
  title: string;
  /** The initial value if the form has none. */
  dValue?: number;
  min?: number;
  max?: number;
  step?: number;
  selectCallback?: (value: number) => void;
  /** The unit after the number. */
  extTitle?: string;
  extendsContent?: ReactNode;
  bottomSeparator?: SeparatorKind;
  contentStyle?: StyleProp<ViewStyle>;
}

/** A number with buttons to change it, such as the number of people on site. */
export function NumericStepperRow({ value, dValue, selectCallback, bottomSeparator = 'indent', ...row }: Props) {
  const [count, setCount] = useEditableValue(value ?? dValue ?? 0);
  return (
    <NumberStepperRow
      {...row}
      bottomSeparator={bottomSeparator}
      value={count}
      onItemUpdate={(next) => {
        setCount(next);
        selectCallback?.(next);
      }}
    />
  );
}
