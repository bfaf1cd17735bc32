import { t } from '#/core/i18n';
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
      contractBrand: { title: t('合同品牌'), enable: true, require: true, placeholder: t('必填项') },
      brand: { title: t('报验品牌'), enable: true, require: true, placeholder: t('必填项') },
      quantity: { title: t('进场数量'), enable: true, require: false, placeholder: t('选填项') },
      firstBatch: { title: t('是否首批：'), enable: false, hideEmpty: true },
      acceptanceContent: { title: t('验收内容（必填项）'), enable: true, require: true, hasImage: true },
      certification: { title: t('材料出厂证明'), enable: false, require: false },
      needTest: { ...form.needTest, ...off },
      supervisor: { title: t('验收人'), enable: true, require: true, userTypes: ['NBDW', 'JLDW'] },
      owner: { title: t('复核人'), enable: true, require: false, userTypes: ['NBDW'], single: true },
      model: { ...form.model, ...off },
      position: { ...form.position, title: t('使用部位：') },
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
      contractBrand: { title: t('合同品牌：'), enable: true },
      brand: { title: t('报验品牌：'), enable: true },
      certification: { title: t('材料出厂证明：'), enable: false, hideEmpty: true },
      needTest: { ...detail.needTest, ...off },
      supervisor: { title: t('验收人：'), enable: true },
      owner: { title: t('复核人'), enable: true },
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
      firstBatch: { title: t('是否首批'), enable: true, require: false },
      attachments: { title: t('附件'), enable: true },
    },
    detail: { firstBatch: { title: t('是否首批：'), enable: true, hideEmpty: true } },
  },
};
