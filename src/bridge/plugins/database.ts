import { BASE_URL } from '#/core/env';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { md5 } from '#/platform/crypto';
import { type Action, keyed, type Plugin } from '../action';
import type { PageView } from '../PageView';
import { type DatabaseOptions, RecordDatabase } from '../recordDatabase';
import { Refusal } from '../refusal';

/** "initialize" and "finalize" open and close a database. All others need an open one. */
const offlineAdapterFunctions = [
  'initialize',
  'finalize',
  'find',
  'query',
  'count',
  'batch',
  'getDeletedRecords',
  'destroyDeletedRecords',
  'unsafeResetDatabase',
  'getLocal',
  'setLocal',
  'removeLocal',
  'unsafeClearCachedRecords',
] as const;

type Operation = (typeof offlineAdapterFunctions)[number];

/** Calls to one database run in the order in which they arrive, even from different pages. */
const queues = new Map<string, Promise<unknown>>();

const inTurn = <Result>(name: string, work: () => Promise<Result>): Promise<Result> => {
  const turn = (queues.get(name) ?? Promise.resolve()).then(work);
  const settled = turn.catch(() => undefined);
  queues.set(name, settled);
  return turn;
};

/** One file for each name. Databases that are not shared also get one for each server, user and project. */
const fileOf = ({ dbName, shared = true }: DatabaseOptions): string => {
  const owner = shared ? '' : `_${md5(`${BASE_URL}_${storage.getUserId()}_${storage.loadProject()}`)}`;
  return `webModule_${md5(dbName)}${owner}.db`;
};

interface Known {
  options: DatabaseOptions;
  file: string;
  /** Undefined after the page has closed it. The next call opens it again. */
  database?: RecordDatabase;
}

/** The databases that a page has opened. They are closed when the page ends. */
const known = new WeakMap<PageView, Map<string, Known>>();

const close = async (entry?: Known): Promise<true> => {
  const database = entry?.database;
  if (entry) entry.database = undefined;
  await database?.close();
  return true;
};

const open = async (view: PageView, options: DatabaseOptions, file = fileOf(options)): Promise<string> => {
  const { dbName, schema } = options;
  const own = known.get(view) ?? new Map<string, Known>();
  await close(own.get(dbName));
  const entry = { options, file, database: await RecordDatabase.open(file, schema) };
  known.set(view, own.set(dbName, entry));
  view.listen(`database ${dbName}`, () => void inTurn(dbName, () => close(entry)));
  return dbName;
};

const run = async (view: PageView, operation: Operation, name: string, args: unknown[]): Promise<unknown> => {
  const closed = known.get(view)?.get(name);
  if (closed && !closed.database) await open(view, closed.options, closed.file);
  const database = known.get(view)?.get(name)?.database;
  if (!database) throw new Refusal(`Adapter for database(${name}) is not found`);
  const work = database.operations[operation];
  if (!work) throw new Refusal(`Adapter function ${operation} not valid`);
  return work(...(args as never[]));
};

const call =
  (operation: Operation): Action['run'] =>
  ({ parameters }, view) => {
    const [first, ...args] = Array.isArray(parameters) ? parameters : [];
    const name = String((operation === 'initialize' ? first?.dbName : first) ?? '');
    if (!name) throw new Refusal(t('参数错误'));
    return inTurn(name, () => {
      if (operation === 'initialize') return open(view, first as DatabaseOptions);
      if (operation === 'finalize') return close(known.get(view)?.get(name));
      return run(view, operation, name, args);
    });
  };

/** A database on the device for each web module that asks for one, so that the module also works without a network. */
export const database: Plugin = Object.fromEntries(
  offlineAdapterFunctions.map((operation) => [
    `offlineNativeAdapter_${operation}`,
    keyed(call(operation), 'callbackName', 'key', '...parameters'),
  ]),
);
