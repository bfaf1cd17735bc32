import type { StyleProp, ViewStyle } from 'react-native';
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import type { DateRangeItem, FilterChoice, FilterSelectItem } from '../rows/filterItems';

/** A choice. With `items` it is a date range, with `dataList` a drop-down. The caller may add further members. */
export interface FilterItem {
  name?: string;
  hide?: boolean;
  selected?: boolean;
  value?: unknown;
  /** A second code of the same choice. */
  value2?: unknown;
  /** Items with the same `groupId` exclude each other if they are marked `single`. */
  groupId?: string;
  single?: boolean;
  /** Start and end of a date range. */
  items?: DateRangeItem['items'];
  /** Names for the two values of a date range, if the group does not define them. */
  keys?: string[];
  dataList?: FilterChoice[];
  placeholder?: string;
  style?: StyleProp<ViewStyle>;
  [field: string]: unknown;
}

export const isDateRange = (item: FilterItem): item is FilterItem & DateRangeItem => !!item.items;
export const isDropDown = (item: FilterItem): item is FilterItem & FilterSelectItem => !!item.dataList;

export const GROUP_TYPE = {
  simple: 'simple',
  /** Shows the first rows of a long group, until the user opens it. */
  expandable: 'expandable',
} as const;

export interface FilterGroup {
  name?: string;
  hide?: boolean;
  /** The name of the value that the choices set. With `keys`, each choice's value is a record with these members. */
  key?: string;
  keys?: string[];
  groupType?: keyof typeof GROUP_TYPE;
  /** The height of the folded group. */
  minHeight?: number;
  items: FilterItem[];
}

export interface FilterInfo {
  groups: FilterGroup[];
  hasChange?: boolean;
  values?: FilterValues;
  /** Allows only one choice in the whole pane. */
  singleSelect?: boolean;
  /** Hides all or some of the buttons at the bottom. */
  noAction?: boolean;
  noFinish?: boolean;
  hasReset?: boolean;
  /** Hides the close button in the title. */
  noCancel?: boolean;
  paneStyle?: StyleProp<ViewStyle>;
  outerStyle?: StyleProp<ViewStyle>;
}

export type FilterValues = Record<string, unknown>;

const dateRange = (): FilterItem => ({
  selected: false,
  items: [
    { value: null, showName: '开始时间' },
    { value: null, showName: '结束时间' },
  ],
});

/** Templates for describing a pane. Each access returns a new record. */
export const templateData = {
  get gtFilterData(): FilterInfo {
    return { groups: [], hasReset: true };
  },
  get gtGroupData(): FilterGroup {
    return { name: '', groupType: GROUP_TYPE.simple, items: [] };
  },
  get gtItemData(): FilterItem {
    return { name: '', value: null, selected: false };
  },
  get gtDateRangData() {
    return dateRange();
  },
  get gtDateRangPickerViewData() {
    return dateRange();
  },
};

/** Menus from the server do not contain the empty values of a date range. */
const copyEnd = (end: DateRangeItem['items'][0]) => ({ ...end, value: end.value ?? null });

/** The pane edits this copy, so that leaving it changes nothing. */
export const copyFilterData = <Info extends FilterInfo>(info: Info): Info => ({
  ...info,
  groups: info.groups.map((group) => ({
    ...group,
    items: group.items.map((item) => ({
      ...item,
      ...(item.items && { items: [copyEnd(item.items[0]), copyEnd(item.items[1])] as const }),
      ...(item.dataList && { dataList: item.dataList.map((entry) => ({ ...entry })) }),
    })),
  })),
});

const clearItem = (item: FilterItem): void => {
  item.selected = false;
  for (const end of item.items ?? []) end.value = null;
  for (const entry of item.dataList ?? []) entry.selected = false;
};

export const resetFilterData = (info: FilterInfo): void => {
  for (const group of info.groups) group.items.forEach(clearItem);
};

/** The date range as text, or an empty text without dates. */
const rangeText = ([start, end]: DateRangeItem['items']): string => {
  const [from, until] = [start, end].map(({ value }) => formatDate(value, 'yyyy-MM-dd'));
  if (from && until) return from === until ? from : t('{{from}} 至 {{until}}', { from, until });
  if (from) return t('{{from}} 起', { from });
  return until ? t('至 {{until}}', { until }) : '';
};

interface Chosen {
  text: string;
  /** Returns the filter without this choice. */
  without: () => FilterInfo;
}

/** All choices that filter the list, in the order of the pane. */
export const chosenIn = (info: FilterInfo): Chosen[] => {
  const hasSeveralRanges = info.groups.filter(({ items }) => items.some(isDateRange)).length > 1;
  return info.groups.flatMap((group, place) =>
    group.items.flatMap((item, index) => {
      const taking = (text: string | undefined, clear: (copy: FilterItem) => void): Chosen[] => {
        const without = () => {
          const copy = copyFilterData(info);
          const own = copy.groups[place]?.items[index];
          if (own) clear(own);
          return copy;
        };
        return text ? [{ text, without }] : [];
      };
      if (isDateRange(item)) {
        const range = rangeText(item.items);
        return taking(range && hasSeveralRanges ? `${group.name ?? ''} ${range}`.trim() : range, clearItem);
      }
      if (!isDropDown(item)) return item.selected ? taking(item.name, clearItem) : [];
      return (item.dataList ?? []).flatMap(({ selected, name }, entry) =>
        selected
          ? taking(name, ({ dataList = [] }) => {
              const own = dataList[entry];
              if (own) own.selected = false;
            })
          : [],
      );
    }),
  );
};

/** Deselects the items that exclude the chosen one. */
export const keepExclusive = (group: FilterGroup, chosen: FilterItem): void => {
  if (!chosen.selected || !chosen.groupId) return;
  for (const item of group.items) {
    if (item !== chosen && item.groupId === chosen.groupId && (item.single || item.items)) clearItem(item);
  }
};

const itemValues = (item: FilterItem): unknown[] => {
  if (isDropDown(item)) return (item.dataList ?? []).filter(({ selected }) => selected).map(({ value }) => value);
  if (!item.selected) return [];
  return item.value2 === undefined ? [item.value] : [item.value, item.value2];
};

const rangeValues = (group: FilterGroup, item: FilterItem): FilterValues => {
  const ends = (item.items ?? []).map((end) => end.value);
  if (ends.every((end) => end === null)) return {};
  const keys = group.keys ?? item.keys;
  if (!keys) return group.key ? { [group.key]: ends } : {};
  return Object.fromEntries(keys.map((key, index) => [key, ends[index]]).filter(([, end]) => end !== null));
};

/**
 * The chosen values by the keys of their groups: lists of values, and two times for a date range. Groups without a
 * choice have no entry.
 */
export const convertFilterData = (info: FilterInfo): FilterValues => {
  const values: FilterValues = {};
  for (const group of info.groups) {
    for (const item of group.items) if (item.items) Object.assign(values, rangeValues(group, item));
    const chosen = group.items.filter((item) => !item.items).flatMap(itemValues);
    if (chosen.length === 0) continue;
    const add = (key: string, more: unknown[]) => {
      values[key] = [...((values[key] as unknown[] | undefined) ?? []), ...more];
    };
    if (group.key) add(group.key, chosen);
    for (const key of group.keys ?? [])
      add(
        key,
        chosen.map((value) => (value as FilterValues | null)?.[key]),
      );
  }
  return values;
};
