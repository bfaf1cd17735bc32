import { addDay, formatDate, getDay, type Time, toDate } from '#/core/date';
import { t } from '#/core/i18n';
import type { QueryValues } from '#/transport/query';
import { openDatePicker } from '#/widgets/dates/DatePickerSheet';
import type { FilterOption } from '#/widgets/filter/FilterOptionListView';
import type { FilterValues } from '#/widgets/filter/FilterPaneView';
import { SelectActionSheet } from '#/widgets/sheets/SelectActionSheet';

type Choose = (values: FilterValues) => void;

/** A choice of a filter. It adds its `values` to the query, or asks the user for them. */
interface Choice {
  text: string;
  values?: FilterValues;
  ask?: (values: FilterValues, choose: Choose) => void;
  /** The text for values that the user has entered. */
  textOf?: (values: FilterValues) => string;
}

interface OneOf<Source> {
  title: string;
  /** The query values that the filter sets. */
  keys: readonly string[];
  choices: (source?: Source) => readonly Choice[];
  load?: () => Promise<Source>;
}

/** A filter that shows its choice in the bar. A tap offers the others. */
export function oneOf<Source>({ title, keys, choices, load }: OneOf<Source>): FilterOption {
  const read = (values: FilterValues, source?: Source) => {
    const list = choices(source);
    const isSame = (own: FilterValues) => keys.every((key) => (own[key] ?? null) === (values[key] ?? null));
    const preset = list.findIndex((choice) => choice.values && isSame(choice.values));
    const chosen = preset < 0 ? list.findIndex(({ ask }) => ask) : preset;
    const textAt = (index: number) => (index === chosen && list[index]?.textOf?.(values)) || (list[index]?.text ?? '');
    return { list, chosen, textAt };
  };
  const option: FilterOption<Source> = {
    title,
    keys,
    load,
    groupsOf: () => [],
    chosenText: (values, source) => {
      const { chosen, textAt } = read(values, source);
      return textAt(chosen);
    },
    ask: (values, choose, source) => {
      const { list, chosen, textAt } = read(values, source);
      const nothing = Object.fromEntries(keys.map((key) => [key, null]));
      const chooseOnly: Choose = (own) => choose({ ...nothing, ...own });
      const take = ({ ask, values: own = {} }: Choice) => (ask ? ask(values, chooseOnly) : chooseOnly(own));
      SelectActionSheet.show(title, [...list], chosen, take, { getItemText: (_choice, index) => textAt(index) });
    },
  };
  // A bar contains filters with different sources.
  return option as FilterOption;
}

export const all = (text = t('全部')): Choice => ({ text, values: {} });

/** The days from `daysBefore` days ago up to today. */
export const since = (text: string, daysBefore: number): Choice => ({ text, values: { daysBefore } });

/** The first and the last day. Relative days are calculated each time, because lists stay open overnight. */
const daysOf = ({ daysBefore, from, until }: FilterValues): { from?: Time; until?: Time } =>
  typeof daysBefore === 'number'
    ? { from: getDay(-daysBefore), until: getDay() }
    : { from: from as Time, until: until as Time };

const dayText = (date: Date) => formatDate(date, 'yyyy-MM-dd');

const ownDay = (): Choice => ({
  text: t('选择日期'),
  textOf: ({ from }) => String(from),
  ask: (values, choose) =>
    openDatePicker({
      value: toDate(daysOf(values).from),
      onPick: (date) => choose({ from: dayText(date), until: dayText(date) }),
    }),
});

export const ownDays = (): Choice => ({
  text: t('选择日期'),
  textOf: ({ from, until }) => [from, until].map((day) => formatDate(day as Time, 'yyyyMMdd')).join(' - '),
  ask: (values, choose) => {
    const { from, until } = daysOf(values);
    openDatePicker({
      title: t('开始日期'),
      value: toDate(from),
      onPick: (first) =>
        openDatePicker({
          title: t('结束日期'),
          min: first,
          value: toDate(until),
          onPick: (last) => choose({ from: dayText(first), until: dayText(last) }),
        }),
    });
  },
});

/** Filters by the first and the last day, as "yyyy-MM-dd", or by the number of days before today. */
export const days = (choices: () => readonly Choice[], title = t('日期')) =>
  oneOf({ title, keys: ['daysBefore', 'from', 'until'], choices });

export const oneDay = () => days(() => [all(), ownDay()]);

const today = () => since(t('今天'), 0);

/** For totals up to a day, which is today at first. */
export const upTo = () => ({ cell: days(() => [today(), ownDay()], t('截至')), start: today().values });

/** The days for servers that exclude the end date. */
export const untilNextDay = ({ daysBefore, from, until, ...values }: QueryValues): QueryValues => {
  const chosen = daysOf({ daysBefore, from, until });
  return { startTime: chosen.from as string, endTime: chosen.until && addDay(chosen.until), ...values };
};

/** The days as timestamps, both included. */
export const inTimes = (query: QueryValues) => {
  const { from, until } = daysOf(query);
  return { startDate: toDate(from)?.getTime(), endDate: toDate(until)?.getTime() };
};
