import {
  EQUIPMENT_EDIT_TYPE_BASE,
  EQUIPMENT_EDIT_TYPE_CONFIRM,
  EQUIPMENT_EDIT_TYPE_IMAGE,
  EQUIPMENT_EDIT_TYPE_OTHER,
} from '#/core/constants';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { ChoiceRow } from '#/forms/choices/ChoiceRow';
import type { Field, Values } from '#/forms/engine';
import { dayLine, switchLine, textLine } from '#/forms/plainFields';
import type { MediaFile } from '#/media/files/mediaFile';
import { equipmentAcceptanceCompanies } from '#/services/materials/entryRecords';
import { isQuantity } from '../apply/application';
import { photos } from '../fields';
import type { EntryRecord } from './record';

export type Step =
  | typeof EQUIPMENT_EDIT_TYPE_BASE
  | typeof EQUIPMENT_EDIT_TYPE_OTHER
  | typeof EQUIPMENT_EDIT_TYPE_IMAGE
  | typeof EQUIPMENT_EDIT_TYPE_CONFIRM;

export const steps: Step[] = [
  EQUIPMENT_EDIT_TYPE_BASE,
  EQUIPMENT_EDIT_TYPE_OTHER,
  EQUIPMENT_EDIT_TYPE_IMAGE,
  EQUIPMENT_EDIT_TYPE_CONFIRM,
];

interface Company {
  id: string;
  name: string;
}

const company = ({ acceptanceCompanyId: id, acceptanceCompanyName: name, id: recordId }: EntryRecord): Field => ({
  dataKey: 'company',
  value: id || name ? { id, name } : undefined,
  render: (field, change) => (
    <ChoiceRow
      title={t('验收单位：')}
      value={field.value as Company}
      load={async () => (await equipmentAcceptanceCompanies(storage.loadProject())) as Company[]}
      auto="first"
      // For a stored record, only changes by the user are sent, and this one must be sent too.
      selectCallback={(chosen, _force, isAutomatic) => change(chosen, true, isAutomatic && !recordId)}
    />
  ),
  convert: (chosen) => {
    const { id: acceptanceCompanyId, name: acceptanceCompanyName } = chosen as Company;
    return { acceptanceCompanyId, acceptanceCompanyName };
  },
});

const needed: (keyof EntryRecord)[] = [
  'acceptanceCompanyName',
  'batchCode',
  'approachDate',
  'facilityCode',
  'facilityName',
];

/** Whether all required values are set. */
export const isComplete = (values: Values): boolean => needed.every((key) => !!values[key]);

const baseLines = { batchCode: '批次编号：', facilityCode: '材设编码：', facilityName: '材设名称：' };

/** Optional values, which are cleared if the user skips this step. */
export const otherLines = {
  quantity: '进场数量：',
  unit: '单位：',
  specification: '规格：',
  modelNum: '型号：',
  manufacturer: '厂家：',
  brand: '品牌：',
  supplier: '供应商：',
};

const lines = (titles: Record<string, string>, record: EntryRecord, required = false): Field[] =>
  Object.entries(titles).map(([key, title]) =>
    textLine(key, {
      title: t(title),
      required,
      value: record[key] as string | undefined,
      ...(key === 'quantity' && {
        keyboardType: 'decimal-pad',
        // An invalid stored value must not prevent other changes.
        check: (text: string) =>
          isQuantity(text) || text === String(record.quantity) ? undefined : t('请填写合法的进场数量'),
      }),
    }),
  );

const STEP = 'editType';

/** A value of the record that has no row in the form. */
const hiddenField = (dataKey: string, value: unknown): Field => ({
  dataKey,
  value,
  render: () => null,
  convert: (converted) => ({ [dataKey]: converted }),
});

/** The fields of all steps. Only those of the current step are visible. A restored form opens at its last step. */
export function makeFields(record: EntryRecord): Field[] {
  const inStep = (step: Step, fields: Field[]): Field[] =>
    fields.map((field) => ({ ...field, checkVisible: (values) => values[STEP] === step }));
  return [
    hiddenField(STEP, record.id ? EQUIPMENT_EDIT_TYPE_CONFIRM : EQUIPMENT_EDIT_TYPE_BASE),
    // Whether the step was opened from the summary and leads back to it.
    hiddenField('isSection', false),
    hiddenField('id', record.id),
    hiddenField('code', record.code),
    ...inStep(EQUIPMENT_EDIT_TYPE_BASE, [
      company(record),
      ...lines(baseLines, record, true),
      dayLine('approachDate', { title: t('进场日期：'), required: true, value: record.approachDate ?? Date.now() }),
    ]),
    ...inStep(EQUIPMENT_EDIT_TYPE_OTHER, lines(otherLines, record)),
    ...inStep(EQUIPMENT_EDIT_TYPE_IMAGE, [
      {
        ...photos('files', { title: t('现场照片') }),
        value: (record.files ?? []) as MediaFile[],
        // The user may leave this step before the photos are uploaded.
        sendsFiles: true,
      },
      switchLine('qualified', { title: t('验收合格:'), value: !!(record.qualified ?? true) }),
    ]),
  ];
}
