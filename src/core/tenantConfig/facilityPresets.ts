import { settingText } from '#/core/settingTexts';
import { type FacilityDetailRow, type FacilityField, type FacilityFormField, standardConfigData } from './facilityForm';

/** Predefined settings of single customers, offered in the editor for a tenant's configuration. */
interface FacilityPreset {
  facility: {
    form: Partial<Record<FacilityFormField, FacilityField>>;
    detail: Partial<Record<FacilityDetailRow, FacilityField>>;
  };
}

const { form, detail } = standardConfigData.facility;
const off = { enable: false };

export const tiveskoConfigData: FacilityPreset = {
  facility: {
    form: {
      specification: form.specification,
      unit: form.unit,
      applyFiles: { title: form.applyFiles.title, enable: true, require: true },
      contractBrand: {
        title: settingText('合同品牌'),
        enable: true,
        require: true,
        placeholder: settingText('必填项'),
      },
      brand: { title: settingText('报验品牌'), enable: true, require: true, placeholder: settingText('必填项') },
      quantity: { title: settingText('进场数量'), enable: true, require: false, placeholder: settingText('选填项') },
      firstBatch: { title: settingText('是否首批：'), enable: false, hideEmpty: true },
      acceptanceContent: { title: settingText('验收内容（必填项）'), enable: true, require: true, hasImage: true },
      certification: { title: settingText('材料出厂证明'), enable: false, require: false },
      needTest: { ...form.needTest, ...off },
      supervisor: { title: settingText('验收人'), enable: true, require: true, userTypes: ['NBDW', 'JLDW'] },
      owner: { title: settingText('复核人'), enable: true, require: false, userTypes: ['NBDW'], single: true },
      model: { ...form.model, ...off },
      position: { ...form.position, title: settingText('使用部位：') },
      manufacturer: { ...form.manufacturer, ...off },
      supplier: { ...form.supplier, ...off },
      placards: form.placards,
      needExitConfirm: { ...form.needExitConfirm, enable: true },
      attachments: { ...form.attachments, ...off },
      guidelines: form.guidelines,
    },
    detail: {
      firstBatch: detail.firstBatch,
      acceptanceContent: detail.acceptanceContent,
      contractBrand: { title: settingText('合同品牌：'), enable: true },
      brand: { title: settingText('报验品牌：'), enable: true },
      certification: { title: settingText('材料出厂证明：'), enable: false, hideEmpty: true },
      needTest: { ...detail.needTest, ...off },
      supervisor: { title: settingText('验收人：'), enable: true },
      owner: { title: settingText('复核人'), enable: true },
      position: detail.position,
      model: { ...detail.model, ...off },
      manufacturer: { ...detail.manufacturer, ...off },
      supplier: { ...detail.supplier, ...off },
    },
  },
};

export const kordanConfigData: FacilityPreset = {
  facility: {
    form: {
      firstBatch: { title: settingText('是否首批'), enable: true, require: false },
      attachments: { title: settingText('附件'), enable: true },
    },
    detail: { firstBatch: { title: settingText('是否首批：'), enable: true, hideEmpty: true } },
  },
};
