/*
 * Lists one row for each day of a week or a month, with the first and the last clock-in. The page
 * holds the period as two dates and passes it to the list as text in its query; the loader turns
 * it back into dates, fetches the records and lets `dayRows` fill in the days without any. It
 * opens with the current week.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatDate, toDate } from '#/core/date';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color, inColumn } from '#/core/tokens';
import { FootBar } from '#/records';
import { getClockInRecords } from '#/services/siteRecords/clockIn';
import { PeriodBar } from '#/widgets/dates/PeriodBar';
import { BarItems } from '#/widgets/header/BarItems';
import { Page } from '#/widgets/Page';
import { listing } from '../base/listing';
import { type ClockInDayRow, dayRows, monthOf, type Period, weekOf } from './days';

/**
 * The query holds plain values, so the day arrives as text. Text that gives no date falls back to
 * the present moment.
 */
const startOf = (day: unknown) => toDate(String(day)) ?? new Date();

const days = listing<ClockInDayRow>({
  // The page number is ignored, because one answer covers the whole period.
  load: async (_page, query) => {
    const [startTime, endTime] = [String(query.startTime), String(query.endTime)];
    const records = await getClockInRecords({ projectId: storage.loadProject(), startTime, endTime });
    // Without any records, the days up to today still get their rows.
    return dayRows({ start: startOf(startTime), end: startOf(endTime) }, records ?? []);
  },
  keyOf: ({ date }) => date,
  columns: () => [
    { title: t('日期'), text: ({ date }) => date },
    { title: t('星期'), text: ({ day }) => day },
    { title: t('首次'), text: ({ first }) => first },
    { title: t('末次'), text: ({ last }) => last },
  ],
});

/** The user's own clock-ins, by week or by month. */
export default function RecordListPage({ navigation }: { navigation: Navigator }) {
  const [isWeek, setIsWeek] = useState(true);
  const [{ start, end }, setPeriod] = useState<Period>(() => weekOf(new Date()));
  // Counts from the start of the period shown, not from today. With the week from 5 January 2026,
  // a step of 1 gives 12 to 19 January, where the 19th is the exclusive end.
  const step = (count: -1 | 1) => setPeriod((isWeek ? weekOf : monthOf)(start, count));
  const showMonth = () => {
    setIsWeek(false);
    // Begins with the current month, even if the user had stepped to a week in another one.
    setPeriod(monthOf(new Date()));
  };
  return (
    <Page
      navigation={navigation}
      title={t('打卡记录')}
      right={isWeek && <BarItems.RightBarItem text={t('月度')} onPress={showMonth} />}
    >
      {!isWeek && (
        <View style={styles.month}>
          <PeriodBar
            title={t('{{year}}年度{{month}}月', { year: start.getFullYear(), month: start.getMonth() + 1 })}
            back={t('上个月')}
            forward={t('下个月')}
            canGoBack
            canGoForward
            onStep={step}
          />
        </View>
      )}
      <days.View
        navigation={navigation}
        query={{ startTime: formatDate(start, 'yyyy-MM-dd'), endTime: formatDate(end, 'yyyy-MM-dd') }}
      />
      {isWeek && (
        <FootBar
          actions={[
            { text: t('上一周'), tone: 'second', onPress: () => step(-1) },
            { text: t('下一周'), tone: 'second', onPress: () => step(1) },
          ]}
        />
      )}
    </Page>
  );
}

const styles = StyleSheet.create({ month: { ...inColumn.form, backgroundColor: color.white } });
