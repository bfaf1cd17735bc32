/*
 * Takes one table through inserts, a replacement and a deletion, then closes the database and
 * opens it again with an extra column. The second half reads only what was restored, so it covers
 * storing, the added column, paging and rollback together. Later steps depend on the rows left by
 * earlier ones.
 */
import '../testing/browserStorage';
import { openDatabase } from '#/platform/storage/sql';
import { LocalTableBase } from '#/platform/storage/table';

interface BillRow extends Record<string, string | null | undefined> {
  key: string;
  value: string;
  state?: string;
}

class Bills extends LocalTableBase<BillRow> {
  constructor(database: Awaited<ReturnType<typeof openDatabase>>, columns: (keyof BillRow & string)[] = ['state']) {
    super('bills', database, columns);
  }
}

test('finds records by key and column, in pages and in order, also after a restart with a new column', async () => {
  const database = await openDatabase('local.db');
  const bills = new Bills(database);
  // The quote in "ev'en" would break the SQL if values were not passed as parameters.
  for (const id of [1, 2, 3, 4]) await bills.insert(`${id}`, JSON.stringify({ id }), id % 2 ? 'odd' : "ev'en");
  // The whole row is replaced, so a `state` left out here would become null.
  await bills.updateData({ key: '1', value: '{"id":1,"title":"三层"}', state: 'odd' });
  await bills.delete('4');
  await database.close();

  const again = await openDatabase('local.db');
  const later = new Bills(again, ['state', 'project']);
  expect(later.query('2')).toEqual({ key: '2', value: '{"id":2}', state: "ev'en", project: null });
  expect(await later.queryDataValueJson('1')).toEqual({ id: 1, title: '三层' });
  expect(await later.queryDataValueJson('4')).toBeNull();
  expect(later.getCount(['state = ?', "ev'en"])).toBe(1);
  const page = (number: number) =>
    later.queryDataAllJson<{ id: number }>('ORDER BY key DESC', undefined, { enable: true, page: number, size: 2 });
  // Keys 3, 2 and 1 remain. Page 0 skips none, and page 1 skips 2 and finds only '1'.
  expect((await page(0)).map(({ id }) => id)).toEqual([3, 2]);
  expect((await page(1)).map(({ id }) => id)).toEqual([1]);

  const both = () =>
    again.transaction(() => {
      later.put({ key: '5', value: '{}' });
      later.remove('1');
      throw new Error('stop');
    });
  expect(both).toThrow('stop');
  expect([later.exist('5'), later.exist('1')]).toEqual([false, true]);
  await later.clear();
  expect(later.getCount()).toBe(0);
  await again.close();
});
