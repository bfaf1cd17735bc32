import { BASE_URL } from '#/core/env';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { md5 } from '#/platform/crypto';
import { type Action, keyed, type Plugin, Refusal } from '../action';
import type { PageView } from '../PageView';
import { type DatabaseOptions, RecordDatabase } from '../recordDatabase';

/** "initialize" and "finalize" open and close; the rest is what an open database does. */
export const offlineAdapterFunctions = [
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

/** Calls on one database run in the order in which they came, from whatever page. */
const queues = new Map<string, Promise<unknown>>();

const inTurn = <Result>(name: string, work: () => Promise<Result>): Promise<Result> => {
  const turn = (queues.get(name) ?? Promise.resolve()).then(work);
  const settled = turn.catch(() => undefined);
  queues.set(name, settled);
  return turn;
};

/** A file for each name, and unless it is shared for each server, user and project. */
const fileOf = ({ dbName, shared = true }: DatabaseOptions): string => {
  const owner = shared ? '' : `_${md5(`${BASE_URL}_${storage.getUserId()}_${storage.loadProject()}`)}`;
  return `webModule_${md5(dbName)}${owner}.db`;
};

/** The databases that a page has opened; they close with it. */
const opened = new WeakMap<PageView, Map<string, RecordDatabase>>();

/** Closes what the page has open under a name, or only the given one: another may have taken the name since. */
const close = async (view: PageView, name: string, only?: RecordDatabase): Promise<true> => {
  const database = opened.get(view)?.get(name);
  if (!database || (only && database !== only)) return true;
  opened.get(view)?.delete(name);
  await database.close();
  return true;
};

const open = async (view: PageView, options: DatabaseOptions): Promise<string> => {
  const { dbName, schema } = options;
  await close(view, dbName);
  const database = await RecordDatabase.open(fileOf(options), schema);
  const own = opened.get(view) ?? new Map<string, RecordDatabase>();
  opened.set(view, own.set(dbName, database));
  view.listen(`database ${dbName}`, () => void inTurn(dbName, () => close(view, dbName, database)));
  return dbName;
};

const run = async (view: PageView, operation: Operation, name: string, args: unknown[]): Promise<unknown> => {
  const database = opened.get(view)?.get(name);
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
      if (operation === 'finalize') return close(view, name);
      return run(view, operation, name, args);
    });
  };

/** A record database on the device for each web module that wants one, so that it also works without a network. */
export const database: Plugin = Object.fromEntries(
  offlineAdapterFunctions.map((operation) => [
    `offlineNativeAdapter_${operation}`,
    keyed(call(operation), 'callbackName', 'key', '...parameters'),
  ]),
);
