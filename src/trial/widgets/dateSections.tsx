/*
 * Shows the date widgets in three sections: picker rows, buttons that open the picker sheet, and
 * date ranges. The rows share one date held in state, the buttons keep nothing and report the
 * picked day in a toast, and the ranges are fixed samples whose changes are dropped.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { formatDate } from '#/core/date';
import { dayFromToday } from '#/core/days';
import { StatusActionButton } from '../../widgets/buttons/StatusActionButton';
import { openDatePicker } from '../../widgets/dates/DatePickerSheet';
import { FilterDateRangeView } from '../../widgets/dates/FilterDateRangeView';
import { QRNDatePicker } from '../../widgets/dates/QRNDatePicker';
import { Toast } from '../../widgets/overlay/Toast';
import type { DateRangeItem } from '../../widgets/rows/filterItems';
import type { GallerySection } from './section';

const quickDates = [
  { label: '今天', value: 0 },
  { label: '三天后', value: 3 },
  { label: '一周后', value: 7 },
];

/**
 * One state feeds all six rows, so a date picked in one appears in the others too. It starts as
 * null, which lets the rows show their look without a date first.
 */
function Rows() {
  const [date, setDate] = useState<Date | null>(null);
  const shared = { date, onDateChange: setDate };
  return (
    <View>
      <QRNDatePicker title="检查日期" {...shared} />
      <QRNDatePicker
        title="完成日期"
        placeHolder="请选择"
        showDefaultDate={false}
        quickDates={quickDates}
        {...shared}
      />
      <QRNDatePicker
        title="进场时间"
        dateType="datetime"
        timeType="yyyy-MM-dd hh:mm"
        dateTitle="进场时间"
        {...shared}
      />
      <QRNDatePicker title="禁用" disabled {...shared} />
      <QRNDatePicker title="整改天数" stepperModel {...shared} />
      <QRNDatePicker title="整改期限" combinationStepModel configDateScope={{ dayOffset: 0 }} {...shared} />
    </View>
  );
}

/**
 * Takes the pattern first and returns the handler for onPick, so the day and month buttons differ
 * only in the pattern they pass.
 */
const showDate = (pattern: string) => (date: Date) => Toast.info(formatDate(date, pattern));

const Buttons = () => (
  <View style={{ flexDirection: 'row', gap: 14 }}>
    <StatusActionButton
      text="选择日期"
      onClick={() =>
        openDatePicker({
          title: '选择日期',
          min: dayFromToday(-3),
          max: dayFromToday(40),
          onPick: showDate('yyyy-MM-dd'),
        })
      }
    />
    <StatusActionButton
      text="选择月份"
      onClick={() => openDatePicker({ mode: 'month', title: '选择月份', max: new Date(), onPick: showDate('yyyy-MM') })}
    />
  </View>
);

/**
 * Builds the start and end pair in that order; null stands for an open side.
 */
const range = (start: number | null, end: number | null): DateRangeItem => ({
  items: [
    { value: start, showName: '开始时间' },
    { value: end, showName: '结束时间' },
  ],
});

const Ranges = () => {
  // State keeps the two samples from the first render, so their timestamps, and with them the keys
  // below, stay the same when the section renders again.
  const [items] = useState([range(null, null), range(dayFromToday(-5).getTime(), dayFromToday(2).getTime())]);
  // The start value is the key: "null" for the open range and a timestamp for the other. A second
  // range with an open start would repeat the key.
  return items.map((item) => (
    <FilterDateRangeView key={item.items[0].value} item={item} onItemChange={() => undefined} />
  ));
};

export const dateSections: GallerySection[] = [
  { title: '日期行', Content: Rows },
  { title: '日期按钮', Content: Buttons },
  { title: '日期范围', Content: Ranges },
];
