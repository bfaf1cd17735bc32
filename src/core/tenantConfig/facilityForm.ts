import { settingText } from '#/core/settingTexts';

/** A field in the acceptance of a material or device. */
export interface FacilityField {
  title?: string;
  enable?: boolean;
  require?: boolean;
  placeholder?: string;
  /** Hides the row in the details if it has no value. */
  hideEmpty?: boolean;
  /** Types of the units whose people can be chosen. */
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

const filesTitle = settingText('进场材料及其运输车辆照片信息');

/** Default settings for the acceptance of materials and devices. */
export const standardConfigData: { facility: FacilityConfig } = {
  facility: {
    title: settingText('材设模块'),
    form: {
      images: { enable: true, needEdit: true, needSave: true },
      specification: { title: settingText('规格型号'), enable: true, require: false, hideEmpty: true },
      unit: { title: settingText('单位'), enable: true, require: false, hideEmpty: true },
      applyFiles: { title: filesTitle, enable: true, require: false, placeholder: filesTitle },
      contractBrand: {
        title: settingText('合同品牌'),
        enable: false,
        require: false,
        placeholder: settingText('选填项'),
      },
      brand: { title: settingText('品牌'), enable: true, require: false, placeholder: settingText('选填项') },
      quantity: { title: settingText('进场数量'), enable: true, require: true, placeholder: settingText('必填项') },
      firstBatch: { title: settingText('是否首批'), enable: false, require: false },
      acceptanceContent: { title: settingText('验收内容'), enable: true, require: false, hasImage: false },
      certification: { title: settingText('材料出厂证明（必填项）'), enable: true, require: true },
      needTest: { title: settingText('是否送检'), enable: true, defaultValue: false },
      supervisor: { title: settingText('监理'), enable: true, require: true, userTypes: ['JLDW'] },
      owner: { title: settingText('建设方验收人'), enable: true, require: false, userTypes: ['NBDW'], single: false },
      model: { title: settingText('模型'), enable: true },
      position: { title: settingText('使用部位'), enable: true, placeholder: settingText('选填项') },
      manufacturer: { title: settingText('厂家'), enable: true, optional: true, placeholder: settingText('选填项') },
      supplier: { title: settingText('供货商'), enable: true, optional: true, placeholder: settingText('选填项') },
      placards: { title: settingText('举牌示例'), enable: true },
      needExitConfirm: { title: settingText('需要退场确认'), enable: false },
      attachments: { title: settingText('附件'), enable: true },
      guidelines: { title: settingText('封样指引'), enable: false },
    },
    detail: {
      specification: { title: settingText('规格型号：'), enable: true, hideEmpty: true },
      unit: { title: settingText('单位：'), enable: true, hideEmpty: true },
      contractBrand: { title: settingText('合同品牌：'), enable: false },
      brand: { title: settingText('品牌：'), enable: true },
      quantity: { title: settingText('进场数量：'), enable: true },
      firstBatch: { title: settingText('是否首批：'), enable: false, hideEmpty: true },
      acceptanceContent: { title: settingText('验收内容：'), enable: true, hideEmpty: true },
      certification: { title: settingText('材料出厂证明：'), enable: true, hideEmpty: false },
      needTest: { title: settingText('是否送检：'), enable: true, hideEmpty: true },
      supervisor: { title: settingText('监理：'), enable: true },
      owner: { title: settingText('建设方验收人：'), enable: true },
      model: { title: settingText('模型'), enable: true },
      position: { title: settingText('使用部位：'), enable: true },
      manufacturer: { title: settingText('厂家：'), enable: true },
      supplier: { title: settingText('供货商：'), enable: true },
    },
  },
};
