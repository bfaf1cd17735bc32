/*
 * Takes one database from closed to open and back, then opens the same file name through a second
 * object to see which changes were kept.
 */
import '#/platform/testing/browserStorage';
import { LocalDatabase } from './LocalDatabase';

const schema = [{ name: 'tasks', primaryKey: 'id', properties: { id: 'string', state: 'string' } }] as const;
/**
 * The spread turns the readonly tuple into the mutable array that the options require.
 */
const create = () => new LocalDatabase({ schema: [...schema], name: 'tasks.db' });

const rowsOf = async (database: LocalDatabase) => {
  const { rows } = await database.query('SELECT * FROM tasks ORDER BY id');
  return Array.from({ length: rows.length }, (_, index) => rows.item(index));
};

test('replaces rows by their key, keeps them after a restart, and rejects queries to a closed database', async () => {
  const database = create();
  await expect(database.query('SELECT 1')).rejects.toThrow('数据库已经关闭');
  await database.open();
  await database.updateData('tasks', { id: '1', state: 'waiting' });
  await database.updateData('tasks', { id: '2', state: 'waiting' });
  await database.updateData('tasks', { id: '1', state: 'running' });
  await database.deleteData('tasks', '2');
  // The update runs before the error, so the row read after reopening also shows that it was
  // rolled back.
  const halfDone = database.transaction((sql) => {
    sql.run("UPDATE tasks SET state = 'lost'");
    throw new Error('stop');
  });
  await expect(halfDone).rejects.toThrow('stop');
  await database.close();
  await expect(rowsOf(database)).rejects.toThrow('数据库已经关闭');

  const again = create();
  await again.open();
  // Row 1 was replaced, not doubled, and row 2 was deleted.
  expect(await rowsOf(again)).toEqual([{ id: '1', state: 'running' }]);
  await again.close();
});
