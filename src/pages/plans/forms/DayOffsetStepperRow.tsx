import type { ComponentProps } from 'react';
import type { Time } from '#/core/date';
import { dayFromToday, daysFromToday } from '#/core/days';
import { t } from '#/core/i18n';
import { NumericStepperRow } from '#/forms/rows/NumericStepperRow';

interface Props extends Omit<ComponentProps<typeof NumericStepperRow>, 'value' | 'dValue' | 'selectCallback'> {
  date?: Time;
  /** The number that means today. */
  dayOffset?: number;
  selectCallback?: (date: Date, days: number) => void;
}

/** A date that the user chooses by the number of days until then. */
export const DayOffsetStepperRow = ({ date, dayOffset = 0, selectCallback, ...row }: Props) => (
  <NumericStepperRow
    extTitle={t('天')}
    {...row}
    value={date ? daysFromToday(date) + dayOffset : undefined}
    selectCallback={(count) => selectCallback?.(dayFromToday(count - dayOffset), count - dayOffset)}
  />
);
