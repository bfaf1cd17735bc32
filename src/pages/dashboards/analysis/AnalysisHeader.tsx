import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { toDate } from '#/core/date';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { color } from '#/core/tokens';
import { emit, ownTopic, useReload } from '#/platform/events';
import { openDatePicker } from '#/widgets/dates/DatePickerSheet';
import { FilterCell } from '#/widgets/filter/FilterCell';
import { FilterOptionListView } from '#/widgets/filter/FilterOptionListView';
import type { FilterValues } from '#/widgets/filter/FilterPaneView';
import { planOptions } from '../filter/planOptions';
import { lastDayOf, type Period, yearUntil } from './weeks';

interface DateProps {
  period: Period;
  onChange: (period: Period) => void;
}

/** Selects the week of a report. */
export const WeekFilterDateBar = ({ period, onChange }: DateProps) => (
  <FilterCell
    isAnswer
    text={period.showText}
    onPress={() => storage.pushNext(null, 'SelectWeekPage', { para: period, callback: onChange })}
  />
);

/** Selects the day up to which the figures of a year are counted. */
export const OperationFilterDateBar = ({ period, onChange }: DateProps) => (
  <FilterCell
    isAnswer
    text={period.showText}
    onPress={() =>
      openDatePicker({
        title: t('选择时间'),
        value: toDate(lastDayOf(period)),
        onPick: (day) => onChange(yearUntil(day)),
      })
    }
  />
);

const STAGE = ownTopic('reportStage');

/** The stage that all reports are about. The last choice is stored. */
export function useReportStage(): [stage: Id | undefined, choose: (stage: Id) => void] {
  const [stage, setStage] = useState(() => storage.loadReportStage());
  useReload([STAGE], () => setStage(storage.loadReportStage()));
  const choose = (next: Id) => {
    storage.saveReportStage(next);
    emit(STAGE);
  };
  return [stage, choose];
}

interface Props extends Partial<DateProps> {
  stage?: Id;
  onStage: (stage: Id) => void;
  DateBar?: typeof WeekFilterDateBar;
}

/** The header of a report, which selects the project's stage and the days. */
export function AnalysisHeader({ stage, onStage, DateBar, period, onChange }: Props) {
  const [{ stages }] = useState(planOptions);
  const values = stage === undefined ? {} : { projectIds: [stage] };
  const choose = ({ projectIds }: FilterValues) => {
    const [chosen] = (projectIds as Id[] | undefined) ?? [];
    if (chosen !== undefined) onStage(chosen);
  };
  return (
    <View style={styles.bar}>
      <FilterOptionListView option={stages} singleSelect filterInfo={values} updateData={choose} />
      {DateBar && period && onChange && <DateBar period={period} onChange={onChange} />}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', borderBottomWidth: 1, borderColor: color.line, backgroundColor: color.white },
});
