import { read, utils, type WorkSheet } from '@e965/xlsx';
import { decode } from './decode';
import { fileName, root, show } from './given';

/** Number of rows that are added at a time. More than fit on a screen. */
const BATCH = 200;

/** The size of each merged cell. Undefined for the cells that it covers. */
const joinedCells = (sheet: WorkSheet) => {
  const first = utils.decode_range(sheet['!ref'] ?? 'A1').s;
  const spans = new Map<string, [rows: number, columns: number] | undefined>();
  for (const { s: start, e: end } of sheet['!merges'] ?? []) {
    for (let row = start.r; row <= end.r; row++) {
      for (let column = start.c; column <= end.c; column++)
        spans.set(`${row - first.r} ${column - first.c}`, undefined);
    }
    spans.set(`${start.r - first.r} ${start.c - first.c}`, [end.r - start.r + 1, end.c - start.c + 1]);
  }
  return spans;
};

/** Adds rows when the user scrolls near the end of a long table. */
const tableOf = (sheet: WorkSheet): HTMLTableElement => {
  const table = document.createElement('table');
  const rows = utils.sheet_to_json<unknown[]>(sheet, { header: 1, raw: false, defval: '' });
  const joined = joinedCells(sheet);
  let next = 0;
  const observer = new IntersectionObserver((entries) => entries.some((one) => one.isIntersecting) && grow(), {
    rootMargin: '200%',
  });
  const grow = () => {
    observer.disconnect();
    for (const end = Math.min(next + BATCH, rows.length); next < end; next++) {
      const row = table.insertRow();
      for (const [column, value] of (rows[next] ?? []).entries()) {
        const place = `${next} ${column}`;
        const span = joined.get(place);
        if (joined.has(place) && !span) continue;
        const cell = row.insertCell();
        cell.textContent = String(value);
        if (span) [cell.rowSpan, cell.colSpan] = span;
      }
    }
    const last = table.rows[table.rows.length - 1];
    if (last && next < rows.length) observer.observe(last);
  };
  grow();
  return table;
};

void show((content) => {
  const isText = /\.csv$/i.test(fileName);
  // `raw` keeps numbers with leading zeros, which are codes.
  const book = isText ? read(decode(content), { type: 'string', raw: true }) : read(content, { dense: true });
  for (const [index, name] of book.SheetNames.entries()) {
    const sheet = book.Sheets[name];
    // Skip sheets that the author has hidden.
    if (!sheet || book.Workbook?.Sheets?.[index]?.Hidden) continue;
    const title = document.createElement('h2');
    title.textContent = name;
    root.append(title, tableOf(sheet));
  }
});
