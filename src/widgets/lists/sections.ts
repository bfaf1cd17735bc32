/** Rows under one title. */
export interface Section<Row = unknown> {
  key: string;
  data: Row[];
}

/** A record as lists of sections hold it, under its id. */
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
  /** How many rows of a section stand side by side. */
  columns?: number;
  titles?: boolean;
  ends?: boolean;
}

/**
 * One flat list of everything that the sections draw, so that only what is near the screen has to exist. A record that
 * the server sent twice keeps both rows.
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
 * Puts rows under their titles. A title met again continues its section. Sections that are `shown` already keep their
 * order, so that none moves under somebody's thumb; others stand where they first appear.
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
