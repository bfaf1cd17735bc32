/** Rows with a common title. */
export interface Section<Row = unknown> {
  key: string;
  data: Row[];
}

/** A record in a list of sections, with its id as the key. */
export interface ListRow<T = unknown> {
  key: string;
  value: T;
}

interface Place<Row> {
  key: string;
  section: Section<Row>;
  sectionIndex: number;
}

export type Entry<Row> =
  | (Place<Row> & { kind: 'title' })
  | (Place<Row> & { kind: 'end' })
  | (Place<Row> & { kind: 'rows'; rows: Row[]; first: number; last: boolean });

interface Parts<Row> {
  rowKey: (row: Row, index: number) => string;
  /** Number of rows side by side. */
  columns?: number;
  titles?: boolean;
  ends?: boolean;
}

/**
 * Converts the sections to one flat list, so that only the part near the screen has to be rendered. If the server sends
 * a record twice, both rows get their own key.
 */
export function toEntries<Row>(sections: readonly Section<Row>[], { rowKey, columns = 1, titles, ends }: Parts<Row>) {
  const entries: Entry<Row>[] = [];
  const seen = new Map<string, number>();
  const unique = (key: string): string => {
    const times = seen.get(key) ?? 0;
    seen.set(key, times + 1);
    return times ? `${key}#${times}` : key;
  };
  sections.forEach((section, sectionIndex) => {
    if (titles) entries.push({ kind: 'title', key: unique(`${section.key}:`), section, sectionIndex });
    for (let first = 0; first < section.data.length; first += columns) {
      const rows = section.data.slice(first, first + columns);
      const key = unique(`${section.key}:${rows.map((row, index) => rowKey(row, first + index)).join()}`);
      const last = first + columns >= section.data.length;
      entries.push({ kind: 'rows', key, section, sectionIndex, rows, first, last });
    }
    if (ends) entries.push({ kind: 'end', key: unique(`${section.key}:end`), section, sectionIndex });
  });
  return entries;
}

/**
 * Groups rows by title. Sections that are already `shown` keep their order, so that none moves under the user's thumb.
 * Others are placed where their first row appears.
 */
export function groupRows<Row>(
  rows: readonly Row[],
  titleOf: (row: Row) => string,
  shown: readonly string[] = [],
): Section<Row>[] {
  const byTitle = new Map<string, Section<Row>>();
  for (const row of rows) {
    const key = titleOf(row);
    const section = byTitle.get(key);
    if (section) section.data.push(row);
    else byTitle.set(key, { key, data: [row] });
  }
  const known = shown.flatMap((key) => byTitle.get(key) ?? []);
  const isKnown = new Set(known);
  return [...byTitle.values()].map((section) => (isKnown.has(section) && known.shift()) || section);
}
