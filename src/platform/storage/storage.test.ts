/*
 * Runs the storage modules against simulated browser storage and checks what survives on disk. A
 * test usually writes through one set of freshly loaded modules, calls `restarted` for a second
 * set, and reads the result back, so values held only in memory cannot make it pass. The sets
 * share nothing but the simulated disk, which is emptied before each test. `fillDisk` switches
 * write failures on and off, and has to be switched off again before a later write can succeed.
 */
import { createHash } from 'node:crypto';
import { emptyBrowserStorage, fillDisk } from '../testing/browserStorage';

beforeEach(emptyBrowserStorage);

/** Simulates a restart of the client: memory is lost, the disk is kept. */
const restarted = () => {
  // Without this reset, `require` would return the cached modules with their open databases, and a
  // restart would prove nothing. For the same reason the modules are required here and not
  // imported at the top.
  jest.resetModules();
  return {
    keyValue: require('#/platform/storage/keyValue') as typeof import('#/platform/storage/keyValue'),
    sql: require('#/platform/storage/sql') as typeof import('#/platform/storage/sql'),
    files: require('#/platform/storage/files') as typeof import('#/platform/storage/files'),
    secrets: require('#/platform/storage/secrets') as typeof import('#/platform/storage/secrets'),
  };
};

describe('key-value store', () => {
  it('keeps the last of several writes and forgets removed keys', async () => {
    const { keyValue } = restarted();
    // The writes start without waiting for each other, so the result depends on the store keeping
    // the order of the calls.
    const writes = ['1', '2', '3'].map((value) => keyValue.setItem('session', value));
    await Promise.all([...writes, keyValue.setItem('gone', 'x'), keyValue.removeItem('gone')]);
    const after = restarted().keyValue;
    expect(await after.getItem('session')).toBe('3');
    expect(await after.getItem('gone')).toBeNull();
    expect(await after.getAllKeys()).toEqual(['session']);
  });

  it('rejects when a value could not be stored, and keeps the old one', async () => {
    const { keyValue } = restarted();
    await keyValue.setItem('session', 'old');
    fillDisk(true);
    await expect(keyValue.setItem('session', 'new')).rejects.toThrow('full');
    fillDisk(false);
    expect(await keyValue.getItem('session')).toBe('old');
  });
});

describe('databases', () => {
  // Each call restarts first, so it returns a separate copy in memory, rebuilt from the disk. `IF
  // NOT EXISTS` lets the same statement run again on a restored database.
  const prepare = async () => {
    const database = await restarted().sql.openDatabase('forms.db');
    database.run('CREATE TABLE IF NOT EXISTS form (id TEXT PRIMARY KEY, value TEXT, sent INTEGER)');
    return database;
  };
  const ids = (database: Awaited<ReturnType<typeof prepare>>) =>
    database.all<{ id: string }>('SELECT id FROM form ORDER BY id').map((row) => row.id);

  it('keeps every change after a restart, even without waiting or closing', async () => {
    const database = await prepare();
    expect(database.run('INSERT INTO form VALUES (?, ?, ?)', ['a', '三层梁底露筋', false]).changes).toBe(1);
    // With the table and the first row, 602 statements are stored, more than the 500 up to which a
    // restart only replays them.
    for (let n = 0; n < 600; n += 1) database.run('INSERT OR REPLACE INTO form VALUES (?, ?, ?)', ['b', `${n}`, null]);
    // `run` queues the storing of its batch as a microtask. One turn is enough to hand the batch
    // to the disk, without `saved` or `close`.
    await Promise.resolve();
    // After this many statements, the first restart writes a full copy, which the second one reads.
    const second = await prepare();
    second.run('DELETE FROM form WHERE id = ?', ['a']);
    // This statement returns rows like a query, but it changes data, so it has to be stored and
    // replayed as well.
    second.run("INSERT INTO form VALUES ('c', NULL, 1) RETURNING id");
    await second.close();
    const third = await prepare();
    expect(third.all('SELECT * FROM form ORDER BY id')).toEqual([
      { id: 'b', value: '599', sent: null },
      { id: 'c', value: null, sent: 1 },
    ]);
  });

  it('rolls back a failed transaction, in memory and on disk, and keeps the one around it', async () => {
    const database = await prepare();
    // The pending list holds one statement when the inner transaction starts and two after
    // 'undone'. The duplicate key then throws, and the list is cut back to one, in step with the
    // rollback in memory.
    database.transaction(() => {
      database.run("INSERT INTO form (id) VALUES ('kept')");
      expect(() =>
        database.transaction(() => {
          database.run("INSERT INTO form (id) VALUES ('undone')");
          database.run("INSERT INTO form (id) VALUES ('kept')");
        }),
      ).toThrow('UNIQUE');
    });
    // An async task runs up to its first `await` at once, so the row is already inserted when the
    // call throws. It must be undone too.
    expect(() => database.transaction(async () => database.run("INSERT INTO form (id) VALUES ('late')"))).toThrow();
    expect(ids(database)).toEqual(['kept']);
    await database.saved();
    // The restored copy is built from stored statements only, so it would reveal an undone insert
    // that was still written to disk.
    expect(ids(await prepare())).toEqual(['kept']);
  });

  it('rejects when changes could not be stored, and stores them in order when there is space again', async () => {
    const log = jest.spyOn(console, 'error').mockImplementation();
    const database = await prepare();
    // Stores the table while there is still space, so that only the insert meets the full disk.
    await database.saved();
    fillDisk(true);
    database.run("INSERT INTO form (id, value) VALUES ('a', 'old')");
    await expect(database.saved()).rejects.toThrow('full');
    fillDisk(false);
    // The order shows in the result: if the update were replayed before the insert, it would find
    // no row and the value would stay 'old'.
    database.run("UPDATE form SET value = 'new'");
    await database.saved();
    expect(log).toHaveBeenCalled();
    expect((await prepare()).all('SELECT value FROM form')).toEqual([{ value: 'new' }]);
    log.mockRestore();
  });

  it('merges the changes of two tabs', async () => {
    // Both copies are opened before either one writes, so neither has the other's row in memory.
    // Only a third copy, built from both stored batches, can contain the two.
    const [one, two] = [await prepare(), await prepare()];
    one.run("INSERT INTO form (id) VALUES ('one')");
    two.run("INSERT INTO form (id) VALUES ('two')");
    await Promise.all([one.saved(), two.saved()]);
    expect(ids(await prepare())).toEqual(['one', 'two']);
  });

  it('can be opened after a failure to load the engine', async () => {
    const engine = 'sql.js/dist/sql-wasm-inline.js';
    const { sql } = restarted();
    // The engine is imported when a database is opened, so a mock set after loading the `sql`
    // module still takes effect.
    jest.doMock(engine, () => {
      throw new Error('offline');
    });
    await expect(sql.openDatabase('a.db')).rejects.toThrow('offline');
    jest.dontMock(engine);
    // Uses the same module as the failed attempt, so it passes only if the rejected promise of the
    // engine was not kept.
    expect((await sql.openDatabase('a.db')).all('SELECT 1 AS one')).toEqual([{ one: 1 }]);
  });

  it('shares one database among all who opened it, until the last one closes it', async () => {
    const { sql } = restarted();
    // Opening runs in order for each name, so the second call finds the entry of the first and
    // raises its users to 2. The first `close` lowers them to 1 and leaves the database open.
    const [one, two] = await Promise.all([sql.openDatabase('a.db'), sql.openDatabase('a.db')]);
    one.run('CREATE TABLE t (x)');
    await one.close();
    expect(() => one.all('SELECT * FROM t')).toThrow('数据库已经关闭');
    expect(two.all('SELECT * FROM t')).toEqual([]);
  });
});

describe('files', () => {
  it('keeps files apart that are written at the same time', async () => {
    const { files } = restarted();
    const names = ['photo', 'watermark', 'thumbnail'];
    await Promise.all(names.map((name) => files.writeFile(`/temp/${name}`, name)));
    expect(await Promise.all(names.map((name) => files.readFile(`/temp/${name}`)))).toEqual(names);
  });

  it('writes, lists, copies, moves and deletes', async () => {
    const { files } = restarted();
    const folder = `${files.folders.documents}/photos`;
    await files.writeFile(`${folder}/一 号.txt`, '你好');
    // An encoded file URI and a plain path must lead to the same file, also with a space and
    // Chinese characters in the name.
    await files.appendFile(encodeURI(`file://${folder}/一 号.txt`), 'IQ==', 'base64');
    await files.copyFile(folder, `${files.folders.temp}/copy`);
    await files.moveFile(`${folder}/一 号.txt`, `${folder}/2.txt`);
    // The size is in bytes: two Chinese characters take 3 each in UTF-8, and the appended '!'
    // takes 1, which makes 7.
    expect(await files.readDir(folder)).toEqual([
      { path: `${folder}/2.txt`, name: '2.txt', size: 7, mtime: expect.any(Number), isDirectory: false },
    ]);
    expect(await files.readFile(`${files.folders.temp}/copy/一 号.txt`)).toBe('你好!');
    expect(await files.hash(`${folder}/2.txt`)).toBe(createHash('md5').update('你好!').digest('hex'));
    await files.unlink(folder);
    expect(await files.exists(`${folder}/2.txt`)).toBe(false);
    await expect(files.readFile(`${folder}/2.txt`)).rejects.toThrow('文件不存在');
  });

  it('deletes a folder while one of its files is being written', async () => {
    const { files } = restarted();
    const folder = `${files.folders.documents}/copies`;
    await files.writeFile(`${folder}/1.txt`, 'old');
    const documents = await (await navigator.storage.getDirectory()).getDirectoryHandle('documents');
    const file = await (await documents.getDirectoryHandle('copies')).getFileHandle('1.txt');
    const writer = await file.createWritable();
    // Not awaited, so that `unlink` starts while the writer is still open and has to cope with a
    // file that is released 20 ms later.
    setTimeout(() => void writer.close(), 20);
    await files.unlink(folder);
    expect(await files.exists(folder)).toBe(false);
  });

  it('deletes temporary files that are older than a day', async () => {
    const { files } = restarted();
    // Required after the restart, so that it works with the same module instances as `files`.
    const { clearOldFiles } = require('#/platform/storage/oldFiles') as typeof import('#/platform/storage/oldFiles');
    const names = [`${files.folders.temp}/photo.jpg`, `${files.folders.temp}/handed/1.jpg`];
    for (const name of [...names, `${files.folders.documents}/kept.jpg`]) await files.writeFile(name, 'photo');
    const remaining = () => Promise.all(names.map(files.exists));
    await clearOldFiles();
    expect(await remaining()).toEqual([true, true]);
    // With a time one hour ahead, even files written just now count as old. The one in the
    // documents folder must still stay.
    await clearOldFiles(Date.now() + 3600 * 1000);
    expect(await remaining()).toEqual([false, false]);
    expect(await files.exists(`${files.folders.documents}/kept.jpg`)).toBe(true);
  });

  it('keeps the old content when the new one cannot be written', async () => {
    const { files } = restarted();
    await files.writeFile('/documents/queue.json', 'old');
    fillDisk(true);
    await expect(files.writeFile('/documents/queue.json', 'new')).rejects.toThrow('full');
    expect(await files.readFile('/documents/queue.json')).toBe('old');
    // A single entry shows that the failed write left no partial file beside the old one.
    expect(await files.readDir('/documents')).toHaveLength(1);
  });

  it('rejects paths that lead out of their folder', async () => {
    const { files } = restarted();
    // The target would be inside another valid folder, but a path may not climb out of the one it
    // starts in.
    await expect(files.readFile('/documents/../temp/x')).rejects.toThrow('文件路径无效');
  });
});

describe('secrets', () => {
  it('returns a secret after a restart, and stores neither its text nor a readable key', async () => {
    await restarted().secrets.setSecret('account', 'p@ss');
    const { secrets } = restarted();
    expect(await secrets.getSecret('account')).toBe('p@ss');
    expect(await secrets.getSecret('other')).toBeNull();

    const { readStore } =
      require('#/platform/internal/storage/browserStore') as typeof import('../internal/storage/browserStore');
    const sealed = await readStore<{ data: ArrayBuffer }[]>('secrets', (store) => store.getAll());
    // The list with one `false` also proves that exactly one secret is stored.
    expect(sealed.map(({ data }) => Buffer.from(data).includes('p@ss'))).toEqual([false]);
    const [key] = await readStore<CryptoKey[]>('keys', (store) => store.getAll());
    expect(key?.extractable).toBe(false);
  });
});
