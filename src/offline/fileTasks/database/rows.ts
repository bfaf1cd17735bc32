/** All columns are texts. Numbers are decimals and times have 13 digits, so that they can be sorted as texts. */
const taskDefaults = {
  id: '',
  name: '',
  taskType: '',
  logicalUserKey: '',
  moduleCode: '',
  fileSource: '',
  userKey: '',
  state: 'pending',
  ctime: '',
  mtime: '',
  error: '',
  progress: '0',
  extData: '{}',
};

const fileDefaults = {
  id: '',
  userKey: '',
  fileSource: '',
  moduleCode: '',
  name: '',
  extension: '',
  digest: '',
  length: '0',
  extData: '{}',
  ctime: '',
  mtime: '',
};

export type TaskRow = typeof taskDefaults;
/** A stored file, with the source and key that its module uses for it. */
export type FileRow = typeof fileDefaults;

type Given<Row> = { [Column in keyof Row]?: string | number | null };

/** Missing or empty fields get their defaults. Unknown fields are not stored. */
const rowOf = <Row extends TaskRow | FileRow>(defaults: Row, record: Given<Row>): Row => {
  const columns = Object.keys(defaults) as (keyof Row & string)[];
  const row = Object.fromEntries(columns.map((column) => [column, String(record[column] || defaults[column])]));
  return { ...(row as Row), ctime: row.ctime || String(Date.now()) };
};

export const makeFileKey = (fileSource: unknown, userKey: unknown, moduleCode: unknown): string =>
  `${fileSource}.${userKey}.${moduleCode}`;

export const taskRow = (record: Given<TaskRow>): TaskRow => rowOf(taskDefaults, record);

export const fileRow = (record: Given<FileRow>): FileRow => {
  const { fileSource, userKey, moduleCode } = record;
  return rowOf(fileDefaults, { ...record, id: record.id || makeFileKey(fileSource, userKey, moduleCode) });
};

const textColumns = (columns: object) =>
  Object.fromEntries(Object.keys(columns).map((column) => [column, 'string' as const]));

export const taskColumns = textColumns(taskDefaults);
export const fileColumns = textColumns(fileDefaults);
