/** One end of a date range; `showName` stands in its box while there is no date. */
interface DateRangeEnd {
  value: number | null;
  showName: string;
}

/** A date range of a filter pane. The pane reads its answer from this record, so the view changes it in place. */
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

/** A drop-down box of a filter pane, changed in place like a date range. */
export interface FilterSelectItem {
  hide?: boolean;
  selected?: boolean;
  dataList?: FilterChoice[];
  placeholder?: string;
  value?: unknown[];
}

/** Writes a picked time into its end of the range. One that lies beyond the other end stops there. */
export function pickRangeEnd(item: DateRangeItem, end: 0 | 1, time: number): void {
  const other = item.items[end === 0 ? 1 : 0].value;
  const beyond = other !== null && (end === 0 ? time > other : time < other);
  item.items[end].value = beyond ? other : time;
  item.selected = false;
}
