import { addDay, formatDate, toDate } from '#/core/date';
import { type Id, sameId } from '#/core/ids';
import type { FilterOption } from '#/widgets/filter/FilterOptionListView';
import { type FilterGroup, FilterPaneView, type FilterValues } from '#/widgets/filter/FilterPaneView';

const { templateData, GROUP_TYPE } = FilterPaneView;

/** Whether the filter contains this id under the key. */
export const hasChosen = (values: FilterValues, key: string, id: Id): boolean =>
  ((values[key] ?? []) as Id[]).some((chosen) => sameId(chosen, id));

const day = (time: unknown) => formatDate(time as number | null, 'yyyy-MM-dd') || null;

/** A filter for a range of days. The server excludes the end date, so the day after the last one is sent. */
export const daysOption = (title: string, from = 'startTime', until = 'endTime'): FilterOption => ({
  title,
  keys: [from, until],
  groupsOf: (values): FilterGroup[] => {
    const range = templateData.gtDateRangPickerViewData;
    const [start, end] = range.items ?? [];
    const last = toDate(values[until] as string | null);
    if (start) start.value = toDate(values[from] as string | null)?.getTime() ?? null;
    if (end) end.value = last && new Date(last.getFullYear(), last.getMonth(), last.getDate() - 1).getTime();
    return [{ name: ' ', keys: [from, until], groupType: GROUP_TYPE.simple, items: [range] }];
  },
  convert: ({ groups }) => {
    const [start, end] = groups[0]?.items[0]?.items ?? [];
    return { [from]: day(start?.value), [until]: end?.value ? addDay(Number(end.value)) : null };
  },
});
