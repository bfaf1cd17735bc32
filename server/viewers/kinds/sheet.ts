import { read, utils, type WorkSheet } from '@e965/xlsx';
import { decode } from './decode';
import { fileName, root, show } from './given';

/** As many rows as a reader sees at a time, and more. */
const BATCH = 200;

/** How far the cells reach that were joined; those beneath them are left out. */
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

/** Long lists come row by row as the reader gets near their end. */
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
  // Numbers with leading zeros are codes, and stay as they were written.
  const book = isText ? read(decode(content), { type: 'string', raw: true }) : read(content, { dense: true });
  for (const [index, name] of book.SheetNames.entries()) {
    const sheet = book.Sheets[name];
    // Its author has hidden it from readers.
    if (!sheet || book.Workbook?.Sheets?.[index]?.Hidden) continue;
    const title = document.createElement('h2');
    title.textContent = name;
    root.append(title, tableOf(sheet));
  }
});
