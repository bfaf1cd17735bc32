import { type FacilityDetailRow, type FacilityField, type FacilityFormField, standardConfigData } from './facilityForm';

/** Ready-made settings of single customers, offered where a tenant's configuration is edited. */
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
      contractBrand: { title: '合同品牌', enable: true, require: true, placeholder: '必填项' },
      brand: { title: '报验品牌', enable: true, require: true, placeholder: '必填项' },
      quantity: { title: '进场数量', enable: true, require: false, placeholder: '选填项' },
      firstBatch: { title: '是否首批：', enable: false, hideEmpty: true },
      acceptanceContent: { title: '验收内容（必填项）', enable: true, require: true, hasImage: true },
      certification: { title: '材料出厂证明', enable: false, require: false },
      needTest: { ...form.needTest, ...off },
      supervisor: { title: '验收人', enable: true, require: true, userTypes: ['NBDW', 'JLDW'] },
      owner: { title: '复核人', enable: true, require: false, userTypes: ['NBDW'], single: true },
      model: { ...form.model, ...off },
      position: { ...form.position, title: '使用部位：' },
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
      contractBrand: { title: '合同品牌：', enable: true },
      brand: { title: '报验品牌：', enable: true },
      certification: { title: '材料出厂证明：', enable: false, hideEmpty: true },
      needTest: { ...detail.needTest, ...off },
      supervisor: { title: '验收人：', enable: true },
      owner: { title: '复核人', enable: true },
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
      firstBatch: { title: '是否首批', enable: true, require: false },
      attachments: { title: '附件', enable: true },
    },
    detail: { firstBatch: { title: '是否首批：', enable: true, hideEmpty: true } },
  },
};
