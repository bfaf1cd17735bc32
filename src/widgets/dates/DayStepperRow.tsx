import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { Time } from '#/core/date';
import { dayFromToday } from '#/core/days';
import { t } from '#/core/i18n';
import { NumberStepperRow } from '../rows/NumberStepperRow';
import type { SeparatorKind } from '../rows/SeparatorItem';
import { countWithOffset } from './dayCounts';

interface Props {
  title?: string;
  /** 1 counts today as the first day, 0 starts with tomorrow. */
  dayOffset?: number;
  date?: Time;
  /** Called with the chosen date and the number of days from today. */
  selectCallback?: (date: Date, days: number) => void;
  step?: number;
  min?: number;
  extTitle?: string;
  bottomSeparator?: SeparatorKind;
  contentStyle?: StyleProp<ViewStyle>;
  extendsContent?: ReactNode;
}

/** A deadline, entered as a number of days from today. */
export function DayStepperRow({ dayOffset = 0, date, selectCallback, extTitle = t('天'), ...row }: Props) {
  const count = countWithOffset(date, dayOffset);
  return (
    <NumberStepperRow
      {...row}
      extTitle={extTitle}
      value={count}
      enableMin={!!date && count >= dayOffset}
      onItemUpdate={(value) => selectCallback?.(dayFromToday(value - dayOffset), value - dayOffset)}
    />
  );
}
