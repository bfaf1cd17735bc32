/*
 * Turns a delivery into titled rows for its page and for the form of its inspection. The settings
 * of the tenant decide which optional rows have content and what some of them are called. A hidden
 * row stays in its list with empty content, so the order and number of rows are the same for every
 * delivery. The settings are read on each call, not once at loading.
 */
import type { ReactNode } from 'react';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { FacilityDetailRow } from '#/core/tenantConfig/facilityForm';
import type { InfoRow } from '#/records';
import type { FacilityInfo } from '#/services/materials';
import { formTitle } from './fields';
import { plainDay } from './states';

/** Specification and model as one text. */
export const specificationOf = ({ specification, modelNum }: Pick<FacilityInfo, 'specification' | 'modelNum'>) =>
  [specification, modelNum].filter(Boolean).join('_');

/**
 * Zero is a real quantity and is shown, while a missing or empty one gives an empty text. For
 * example, 0 with the unit "kg" gives "0 kg", and undefined gives "" even if there is a unit.
 */
export const quantityOf = ({ quantity, unit = '' }: FacilityInfo): string =>
  quantity || quantity === 0 ? `${quantity} ${unit}` : '';

/** A row that the tenant can hide or rename. */
export const configured = (key: FacilityDetailRow, content: ReactNode) => {
  // Only an explicit false hides the content. A setting without this property leaves the row
  // visible.
  const { enable } = TenantCustomConfig.facilityCustomConfig().detail[key];
  const leftTitle = TenantCustomConfig.titleOf('facilityConfig', 'detail', key);
  return { leftTitle, content: enable === false ? '' : content };
};

/** A row with the title that the tenant has given to the field of the form. */
const asInForm = (key: 'contractBrand' | 'brand', content?: string) => {
  // The rule differs from the one in configured: here a missing enable hides the content too,
  // because the value has to be truthy. The setting comes from the form, not from the detail page,
  // so a tenant can show a brand in one place and hide it in the other.
  const { enable } = TenantCustomConfig.facilityCustomConfig().form[key];
  return { leftTitle: formTitle(key), content: enable ? content : '' };
};

/**
 * The rows that describe a delivery: above and below the photos on its page, and above the form for its inspection. Add
 * new fields to both places.
 */
export const deliveryRows = (info: FacilityInfo): Record<'above' | 'below' | 'toJudge', InfoRow[]> => {
  // The link to the model needs both this general switch and the one in the detail settings. If
  // either is off, its content is empty.
  const { enable: hasModels } = TenantCustomConfig.commonCustomConfig().model;
  // Used directly for the position and the model, whose titles are fixed. Both need a truthy
  // enable, unlike the rows made by configured.
  const { detail } = TenantCustomConfig.facilityCustomConfig();
  return {
    above: [
      { leftTitle: t('标段'), content: info.segmentName },
      { leftTitle: t('材设名称'), content: info.facilityName },
      configured('specification', specificationOf(info)),
      configured('contractBrand', info.contractBrand),
      configured('brand', info.brand),
      configured('quantity', quantityOf(info)),
      { leftTitle: t('进场时间：'), content: plainDay(info.approachDate) },
    ],
    below: [
      { leftTitle: t('补充说明'), content: info.description },
      { leftTitle: t('使用部位'), content: detail.position.enable ? info.position : '' },
      {
        showType: 'link',
        leftTitle: t('关联模型'),
        content: hasModels && detail.model.enable ? info.elementName : '',
        // The ids are passed along with the page type, so the target page gets them from its
        // parameters and not from storage.
        onClick: () =>
          storage.pushNext(null, 'RelevantModlePage', {
            relevantData: { pageType: 'PAGE_TYPE_DETAIL' },
            relevantFile: { kdocFileId: info.kdocFileId, elementId: info.elementId },
          }),
      },
      configured('manufacturer', info.manufacturer),
      configured('supplier', info.supplier),
      { leftTitle: t('接收单位'), content: info.acceptanceCompanyName },
      { leftTitle: t('接收人'), content: info.acceptanceUserName },
      configured('supervisor', info.supervisorUserName),
      configured('owner', (info.ownerUserNames ?? [info.ownerUserName]).filter(Boolean).join(',')),
      { leftTitle: t('抄送：'), content: info.notificationUsers?.map(({ userName }) => userName).join(' ') },
    ],
    toJudge: [
      { leftTitle: t('材设名称'), content: info.facilityName },
      { leftTitle: t('规格型号'), content: specificationOf(info) },
      asInForm('contractBrand', info.contractBrand),
      asInForm('brand', info.brand),
      { leftTitle: t('进场数量'), content: quantityOf(info) },
      { leftTitle: t('供应商：'), content: info.supplier },
      { leftTitle: t('进场时间：'), content: plainDay(info.approachDate) },
      { leftTitle: t('接收单位'), content: info.acceptanceCompanyName },
      { leftTitle: t('接收人'), content: info.acceptanceUserName },
      { leftTitle: t('补充说明'), content: info.description },
    ],
  };
};
