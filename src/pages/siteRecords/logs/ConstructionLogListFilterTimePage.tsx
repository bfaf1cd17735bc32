/*
 * Lets the user choose a month or a range of days and passes the result to the page that opened
 * it. Month and days are held in separate states, so switching the mode loses neither. Finishing
 * turns both into a range, calls the callback and goes back. Leaving in another way does not call
 * the callback.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { inColumn } from '#/core/tokens';
import { RadioChoiceRow } from '#/forms/choices/OpenChoiceRow';
import { FootBar } from '#/records';
import { TextAction } from '#/records/TextAction';
import { QRNDatePicker } from '#/widgets/dates/QRNDatePicker';
import { Page } from '#/widgets/Page';
import { type TimeFilters, type TimeRange, toRange } from './timeRange';

interface Props {
  navigation: Navigator;
  /**
   * `filters` holds the choices of an earlier visit. Null or nothing starts the page with its
   * defaults.
   */
  route: { key: string; params?: { filters?: TimeFilters | null; callback?: (range: TimeRange) => void } };
}

/** Filters a list by a month or by days, and returns the range to the list. */
export default function ConstructionLogListFilterTimePage({ navigation, route }: Props) {
  const { filters, callback } = route.params ?? {};
  // The month is the default mode. `??` keeps a stored false, which `||` would turn back into
  // true.
  const [isMonth, setIsMonth] = useState(filters?.isMonth ?? true);
  // The current date is used only when there is no earlier choice. A month that was cleared is
  // stored as an empty object, which is not nullish, so it stays cleared when the page is opened
  // again.
  const [month, setMonth] = useState(filters?.month ?? { selectedDate: new Date() });
  // The same holds for the days: both ends start at today, and a cleared range stays empty.
  const [day, setDay] = useState(filters?.day ?? { selectedStartDate: new Date(), selectedEndDate: new Date() });
  const modes = [
    { name: t('按月选择'), isMonth: true },
    { name: t('按日筛选'), isMonth: false },
  ];
  const finish = () => {
    // Both the month and the days go into `toRange`, along with the mode that tells which of them
    // applies. The callback comes before the page closes.
    callback?.(toRange({ isMonth, month, day }));
    storage.goBack(navigation, route.key);
  };
  // An empty picker shows the word for "no limit" and not a date that was never chosen.
  const common = { showDefaultDate: false, placeHolder: t('不限') };
  return (
    <Page navigation={navigation} title={t('选择时间')}>
      <View style={styles.page}>
        <RadioChoiceRow
          title={t('方式')}
          dataList={modes}
          dValue={modes.find((mode) => mode.isMonth === isMonth)}
          selectCallback={(mode) => setIsMonth(mode.isMonth)}
        />
        {isMonth ? (
          <QRNDatePicker
            {...common}
            title={t('月份')}
            dateType="month"
            timeType="yyyy-MM"
            date={month.selectedDate}
            onDateChange={(selectedDate) => setMonth({ selectedDate })}
          />
        ) : (
          <>
            <QRNDatePicker
              {...common}
              title={t('开始日期')}
              date={day.selectedStartDate}
              onDateChange={(start) => {
                // Users usually move the whole range.
                const isLater = start && day.selectedEndDate && start > day.selectedEndDate;
                // With a range from the 1st to the 5th, moving the start to the 10th moves the end
                // to the 10th as well, while moving it to the 3rd leaves the end at the 5th. If
                // either date is empty, the end is kept as it is. The end picker in turn accepts
                // nothing before the start.
                setDay({ selectedStartDate: start, selectedEndDate: isLater ? start : day.selectedEndDate });
              }}
            />
            <QRNDatePicker
              {...common}
              title={t('至', { context: 'label' })}
              date={day.selectedEndDate}
              configDateScope={{ minDate: day.selectedStartDate }}
              onDateChange={(selectedEndDate) => setDay({ ...day, selectedEndDate })}
            />
          </>
        )}
        <View style={styles.clear}>
          <TextAction text={t('清空')} onPress={() => (isMonth ? setMonth({}) : setDay({}))} />
        </View>
      </View>
      <FootBar actions={[{ text: t('完成'), tone: 'main', onPress: finish }]} />
    </Page>
  );
}

const styles = StyleSheet.create({ page: { ...inColumn.form, flex: 1 }, clear: { alignItems: 'flex-end' } });
