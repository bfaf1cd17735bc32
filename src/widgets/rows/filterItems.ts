/** One end of a date range. `showName` is the placeholder while there is no date. */
interface DateRangeEnd {
  value: number | null;
  showName: string;
}

/** A date range in a filter pane. The pane reads the result from this record, so the view changes it in place. */
export interface DateRangeItem {
  hide?: boolean;
  selected?: boolean;
  items: [start: DateRangeEnd, end: DateRangeEnd];
}

export interface FilterChoice {
  id: number | string;
  name: string;
  value?: unknown;
  selected?: boolean;
}

/** A drop-down in a filter pane. It is changed in place, like a date range. */
export interface FilterSelectItem {
  hide?: boolean;
  selected?: boolean;
  dataList?: FilterChoice[];
  placeholder?: string;
  value?: unknown[];
}

/** Sets one end of the range. A time beyond the other end is limited to it. */
export function pickRangeEnd(item: DateRangeItem, end: 0 | 1, time: number): void {
  const other = item.items[end === 0 ? 1 : 0].value;
  const beyond = other !== null && (end === 0 ? time > other : time < other);
  item.items[end].value = beyond ? other : time;
  item.selected = false;
}
