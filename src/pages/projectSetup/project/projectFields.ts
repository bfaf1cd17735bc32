/*
 * Defines the fields of the two project forms and turns their values into the data to send. A
 * loaded `ProjectRecord` supplies both the current entries and the choices. On saving, the form's
 * values are laid over that record and reduced to a fixed list of keys, while a new project sends
 * only the basic ones. `lacksBasics` applies the same merge first, so it judges what an edit would
 * send.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Coded, choiceLine } from '#/forms/choices/choiceLine';
import type { Field } from '#/forms/engine';
import { dayLine, needed, textLine } from '#/forms/plainFields';
import type { ProjectForm } from '#/services/projects';

/** A project with the choices that its form offers. */
export interface ProjectRecord extends ProjectForm {
  /** The organisations to which the project can belong. */
  depts: readonly { id: Id; name: string }[];
}

/**
 * A function, so that the text is translated when it is used and not once when the module loads.
 */
const missing = () => t('请先编辑必填字段，再保存！');

/** The current entry of choices such as "项目阶段", identified by its code. */
const chosen = (code?: Id, name?: string) => (code ? { code: String(code), name } : undefined);

/**
 * Both limits are allowed: 2 and 20 characters pass, 1 and 21 do not. `length` counts UTF-16
 * units, so an emoji counts as two or more.
 */
const checkName = ({ length }: string) => (length < 2 || length > 20 ? t('分期名称长度需要在2和20之间！') : undefined);

const line = (key: 'code' | 'name' | 'projectName', title: string, record: ProjectRecord): Field => {
  const check = key === 'name' ? checkName : undefined;
  return needed(textLine(key, { title, value: record[key], required: true, check }), missing());
};

export const basicFields = (record: ProjectRecord): Field[] => [
  line('code', t('分期编码'), record),
  line('name', t('分期名称'), record),
  line('projectName', t('项目名称'), record),
  choiceLine<Coded>({
    title: t('项目业态'),
    names: ['projectTypeCode', 'projectTypeName'],
    value: chosen(record.projectTypeCode, record.projectTypeName),
    // The choices arrived with the record, so this makes no further request. A record without them
    // offers an empty list.
    load: async () => record.typeItems ?? [],
    missing: missing(),
  }),
  choiceLine<Coded>({
    title: t('区域'),
    names: ['regionCode', 'regionName'],
    value: chosen(record.regionCode, record.regionName),
    load: async () => record.regionItems ?? [],
    missing: missing(),
  }),
  choiceLine<Coded>({
    title: t('所属组织'),
    names: ['parentDeptId', 'deptName'],
    value: chosen(record.parentDeptId, record.deptName),
    // Organisations have an id instead of a code. It becomes a string here as it does in `chosen`,
    // so that an id of 7 is '7' on both sides and the current entry can be matched.
    load: async () => record.depts.map(({ id, name }) => ({ code: String(id), name })),
    missing: missing(),
  }),
];

const days = {
  planningPermitAcquiredTime: '规划许可证获取',
  constructionPermitAcquiredTime: '开工证获取日期',
  plannedStart: '计划开工日期',
  actualStart: '实际开工日期',
  actualEnd: '竣工备案日期',
  joinTime: '入伙日期',
} as const;
/**
 * The order above is the order of the date lines in the form. These keys also go into
 * `editedKeys`, so a date added to `days` is both shown and sent.
 */
const dayKeys = Object.keys(days) as (keyof typeof days)[];

export const furtherFields = (record: ProjectRecord): Field[] => [
  textLine('scale', { title: t('项目规模'), value: record.scale }),
  textLine('address', { title: t('项目地址'), value: record.address }),
  textLine('responder', { title: t('负责人'), value: record.responder }),
  choiceLine<Coded>({
    title: t('项目阶段'),
    names: ['projectStatusCode', 'projectStatusName'],
    value: chosen(record.projectStatusCode, record.projectStatusName),
    load: async () => record.stateItems ?? [],
  }),
  ...dayKeys.map((key) => dayLine(key, { title: t(days[key]), value: record[key], canClear: true })),
];

/**
 * This list is also the list of required data in `lacksBasics`. A key added here becomes mandatory
 * for edits too, in both forms.
 */
const createdKeys = ['code', 'name', 'projectName', 'projectTypeCode', 'regionCode', 'parentDeptId'] as const;

const editedKeys = [
  ...createdKeys,
  'projectTypeName',
  'regionName',
  'deptName',
  'scale',
  'address',
  'responder',
  'projectStatusCode',
  'projectStatusName',
  ...dayKeys,
] as const;

/**
 * Drops what is not listed, such as `depts` and `typeItems`. A listed key that the record lacks
 * stays absent.
 */
const pick = (record: object, keys: readonly string[]) =>
  Object.fromEntries(Object.entries(record).filter(([key]) => keys.includes(key)));

export const newProject = (values: object) => pick(values, createdKeys);

/** The server replaces the whole project, so also send the loaded values that this form does not show. */
export const changedProject = (record: ProjectRecord, values: object) => pick({ ...record, ...values }, editedKeys);

/** A project needs its basic data, whichever form changes it. */
export const lacksBasics = (record: ProjectRecord, values: object): string | undefined => {
  const basics = newProject(changedProject(record, values));
  // An empty string or 0 counts as missing, just like an absent key. Example: if the loaded
  // project has no `regionCode`, even the form for further details is refused, although it does
  // not show that field.
  return createdKeys.every((key) => basics[key]) ? undefined : missing();
};
