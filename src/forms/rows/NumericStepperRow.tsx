import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { NumberStepperRow } from '#/widgets/rows/NumberStepperRow';
import type { SeparatorKind } from '#/widgets/rows/SeparatorItem';
import { useFollowing } from '#/widgets/useFollowing';
import type { FieldViewProps } from '../engine';

interface Props extends Pick<FieldViewProps<number>, 'value'> {
  title: string;
  /** The value at the start, where no form gives one. */
  dValue?: number;
  min?: number;
  max?: number;
  step?: number;
  selectCallback?: (value: number) => void;
  /** The unit behind the number. */
  extTitle?: string;
  extendsContent?: ReactNode;
  bottomSeparator?: SeparatorKind;
  contentStyle?: StyleProp<ViewStyle>;
}

/** A count of a form, such as that of the people on site. */
export function NumericStepperRow({ value, dValue, selectCallback, bottomSeparator = 'indent', ...row }: Props) {
  const [count, setCount] = useFollowing(value ?? dValue ?? 0);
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
