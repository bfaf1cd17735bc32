import { useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { toDate } from '#/core/date';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { openDatePicker } from '#/widgets/dates/DatePickerSheet';
import type { FilterValues } from '#/widgets/FilterPaneView';
import { FilterOptionListView } from '#/widgets/filter/FilterOptionListView';
import { loadIcon } from '#/widgets/icons';
import { planOptions } from '../filter/planOptions';
import { lastDayOf, type Period, yearUntil } from './weeks';

interface DateProps {
  period: Period;
  onChange: (period: Period) => void;
}

const DateCell = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <Pressable role="button" style={({ pressed }) => [styles.cell, pressed && styles.pressed]} onPress={onPress}>
    <AppText numberOfLines={1} style={[styles.text, { color: AppTheme.primaryColor }]}>
      {text}
    </AppText>
    <Image source={loadIcon('icon_gray_trangle_down')} style={styles.arrow} tintColor={AppTheme.primaryColor} />
  </Pressable>
);

/** The week of a report. */
export const WeekFilterDateBar = ({ period, onChange }: DateProps) => (
  <DateCell
    text={period.showText}
    onPress={() => storage.pushNext(null, 'SelectWeekPage', { para: period, callback: onChange })}
  />
);

/** Until which day of a year figures count. */
export const OperationFilterDateBar = ({ period, onChange }: DateProps) => (
  <DateCell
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

interface Props extends Partial<DateProps> {
  onStage: (stageId: Id) => void;
  DateBar?: typeof WeekFilterDateBar;
}

/** The stage of a project that a report is about, and its days. */
export function AnalysisHeader({ onStage, DateBar, period, onChange }: Props) {
  const [{ stages }] = useState(planOptions);
  const [values, setValues] = useState<FilterValues>({});
  const choose = ({ projectIds }: FilterValues) => {
    const [stage] = (projectIds as Id[] | undefined) ?? [];
    // One stage has to be chosen: to press it again changes nothing.
    if (stage === undefined) return;
    setValues({ projectIds });
    onStage(stage);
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
  cell: {
    flex: 1,
    minHeight: size.target,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 5,
  },
  pressed: { opacity: 0.6 },
  text: { flexShrink: 1, fontSize: font.body },
  arrow: { width: 11, height: 11 },
});
