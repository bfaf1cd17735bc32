import { read, utils } from '@e965/xlsx';
import { decode } from './decode';
import { fileName, root, show } from './given';

void show((content) => {
  const isText = /\.csv$/i.test(fileName);
  // Numbers with leading zeros are codes, and stay as they were written.
  const book = isText ? read(decode(content), { type: 'string', raw: true }) : read(content);
  for (const name of book.SheetNames) {
    const sheet = book.Sheets[name];
    if (!sheet) continue;
    const title = document.createElement('h2');
    title.textContent = name;
    const table = document.createElement('table');
    for (const cells of utils.sheet_to_json<unknown[]>(sheet, { header: 1, raw: false, defval: '' })) {
      const row = table.insertRow();
      for (const cell of cells) row.insertCell().textContent = String(cell);
    }
    root.append(title, table);
  }
});
