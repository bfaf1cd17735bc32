import { t } from '#/core/i18n';
/** One field of a material's or device's acceptance. */
export interface FacilityField {
  title?: string;
  enable?: boolean;
  require?: boolean;
  placeholder?: string;
  /** The row of the details is left out when it has no value. */
  hideEmpty?: boolean;
  /** Unit types whose people may be chosen. */
  userTypes?: string[];
  single?: boolean;
  optional?: boolean;
  hasImage?: boolean;
  needEdit?: boolean;
  needSave?: boolean;
  defaultValue?: boolean;
}

export type FacilityFormField =
  'images' | 'applyFiles' | 'placards' | 'needExitConfirm' | 'attachments' | 'guidelines' | FacilityDetailRow;

export type FacilityDetailRow =
  | 'specification'
  | 'unit'
  | 'contractBrand'
  | 'brand'
  | 'quantity'
  | 'firstBatch'
  | 'acceptanceContent'
  | 'certification'
  | 'needTest'
  | 'supervisor'
  | 'owner'
  | 'model'
  | 'position'
  | 'manufacturer'
  | 'supplier';

type FacilityConfig = {
  title: string;
  form: Record<FacilityFormField, FacilityField>;
  detail: Record<FacilityDetailRow, FacilityField>;
};

const filesTitle = t('进场材料及其运输车辆照片信息');

/** How materials and devices are accepted unless the tenant settles it otherwise. */
export const standardConfigData: { facility: FacilityConfig } = {
  facility: {
    title: t('材设模块'),
    form: {
      images: { enable: true, needEdit: true, needSave: true },
      specification: { title: t('规格型号'), enable: true, require: false, hideEmpty: true },
      unit: { title: t('单位'), enable: true, require: false, hideEmpty: true },
      applyFiles: { title: filesTitle, enable: true, require: false, placeholder: filesTitle },
      contractBrand: { title: t('合同品牌'), enable: false, require: false, placeholder: t('选填项') },
      brand: { title: t('品牌'), enable: true, require: false, placeholder: t('选填项') },
      quantity: { title: t('进场数量'), enable: true, require: true, placeholder: t('必填项') },
      firstBatch: { title: t('是否首批'), enable: false, require: false },
      acceptanceContent: { title: t('验收内容'), enable: true, require: false, hasImage: false },
      certification: { title: t('材料出厂证明（必填项）'), enable: true, require: true },
      needTest: { title: t('是否送检'), enable: true, defaultValue: false },
      supervisor: { title: t('监理'), enable: true, require: true, userTypes: ['JLDW'] },
      owner: { title: t('建设方验收人'), enable: true, require: false, userTypes: ['NBDW'], single: false },
      model: { title: t('模型'), enable: true },
      position: { title: t('使用部位'), enable: true, placeholder: t('选填项') },
      manufacturer: { title: t('厂家'), enable: true, optional: true, placeholder: t('选填项') },
      supplier: { title: t('供货商'), enable: true, optional: true, placeholder: t('选填项') },
      placards: { title: t('举牌示例'), enable: true },
      needExitConfirm: { title: t('需要退场确认'), enable: false },
      attachments: { title: t('附件'), enable: true },
      guidelines: { title: t('封样指引'), enable: false },
    },
    detail: {
      specification: { title: t('规格型号：'), enable: true, hideEmpty: true },
      unit: { title: t('单位：'), enable: true, hideEmpty: true },
      contractBrand: { title: t('合同品牌：'), enable: false },
      brand: { title: t('品牌：'), enable: true },
      quantity: { title: t('进场数量：'), enable: true },
      firstBatch: { title: t('是否首批：'), enable: false, hideEmpty: true },
      acceptanceContent: { title: t('验收内容：'), enable: true, hideEmpty: true },
      certification: { title: t('材料出厂证明：'), enable: true, hideEmpty: false },
      needTest: { title: t('是否送检：'), enable: true, hideEmpty: true },
      supervisor: { title: t('监理：'), enable: true },
      owner: { title: t('建设方验收人：'), enable: true },
      model: { title: t('模型'), enable: true },
      position: { title: t('使用部位：'), enable: true },
      manufacturer: { title: t('厂家：'), enable: true },
      supplier: { title: t('供货商：'), enable: true },
    },
  },
};
