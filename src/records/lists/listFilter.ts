import { type ListTab, QC_STATE_FILTER } from '#/core/constants';
import { addDay, formatDate, getDay } from '#/core/date';
import { t } from '#/core/i18n';
import type { QueryValues } from '#/transport/query';
import {
  type FilterGroup,
  type FilterInfo,
  type FilterItem,
  FilterPaneView,
  type FilterValues,
} from '#/widgets/filter/FilterPaneView';
import type { StateTab } from '#/widgets/lists/StateTabs';

/** A choice, or a falsy value if the user may not use it. */
export type Choice = FilterItem | false | undefined;

export const choice = (name: string, value: unknown, more?: Partial<FilterItem>): FilterItem => ({
  ...FilterPaneView.templateData.gtItemData,
  name: t(name),
  value,
  ...more,
});

export const group = (name: string, key: string, ...items: Choice[]): FilterGroup => ({
  ...FilterPaneView.templateData.gtGroupData,
  name: t(name),
  key,
  items: items.filter((item) => !!item),
});

export const filterOf = (...groups: FilterGroup[]): FilterInfo => ({
  ...FilterPaneView.templateData.gtFilterData,
  hasChange: false,
  groups,
});

const DAYS = 'dataRange';
const onlyOne = { groupId: 'dateRange', single: true };
const lastDays = (name: string, days: number) => choice(name, days, onlyOne);

/** Filters records by their last change: a range of dates, or the last few days. */
export const timeGroup = (): FilterGroup =>
  group(
    '单据时间',
    DAYS,
    {
      ...onlyOne,
      name: t('时间范围'),
      keys: ['startDate', 'endDate'],
      items: [
        { value: null, showName: t('起始时间') },
        { value: null, showName: t('结束时间') },
      ],
    },
    lastDays('近3天', 3),
    lastDays('近7天', 7),
    lastDays('近30天', 30),
    lastDays('所有', 0),
  );

const day = (time: unknown) => (time ? formatDate(Number(time), 'yyyy-MM-dd') : undefined);

/** Converts the choices of the filter pane to the parameters of a list request. */
export function toListFilter({ [DAYS]: range, startDate, endDate, ...chosen }: FilterValues): QueryValues {
  const [days] = (range as number[] | undefined) ?? [];
  // Today counts as one of the days.
  const from = days ? getDay(1 - days) : day(startDate);
  // The server excludes the end date, so send the following day.
  const until = endDate ? addDay(Number(endDate)) : undefined;
  return { ...(chosen as QueryValues), ...(from && { startDate: from }), ...(until && { endDate: until }) };
}

/** Creates the tabs of `StateTabs` from a table of states. The filter tab opens the pane and passes its choices on. */
export const stateTabs = (tabs: readonly ListTab[], filterInfo?: FilterInfo): StateTab[] =>
  tabs.map(({ name, state }) => ({
    title: t(name),
    state,
    ...(state === QC_STATE_FILTER && { icon: 'icon_navigation_filter', config: { filterInfo } }),
  }));
