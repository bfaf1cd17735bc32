/*
 * Adapts the quality kind to integrated models. It takes over the page types, form and refresh
 * events, but replaces how dots are loaded, what they offer and when creation is refused. Waiting
 * bills are switched off explicitly, since the spread would otherwise bring them in.
 */
import { TYPE_CODE_QUALITY_INSPECTION } from '#/core/constants';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { getIntegratedElements } from '#/services/quality';
import { requireList } from '#/transport/request';
import { qualityKind } from './billKinds';
import type { ElementKind } from './ElementKind';

/** Quality problems on several models shown as one. A dot only opens the details of its record. */
export const integratedKind: ElementKind = {
  ...qualityKind,
  // Creation is open to everyone at this point; the right is checked in `refuse`, which can tell
  // the user the reason.
  mayCreate: () => true,
  // The missing element is reported before the missing right, and undefined means that nothing
  // stands in the way.
  refuse: (elementId) => {
    if (!elementId) return t('请先选择构件');
    return AuthorityUtil.isQualityCreateAuthority(TYPE_CODE_QUALITY_INSPECTION) ? undefined : t('没有创建单据权限');
  },
  loadDots: async ({ integrateId = '' }) => {
    const bills = requireList(await getIntegratedElements(storage.loadProject(), integrateId));
    // Dots are placed by `elementId` and `position`, so the integrated model's values are written
    // under these names after the spread and win over fields of the same name in the bill.
    return bills.map(({ integrationModelElementId: elementId, integrationModelPosition: position, ...bill }) => ({
      ...bill,
      elementId,
      position,
    }));
  },
  loadWaiting: undefined,
  actions: ({ inspectionId: id = '', inspectionType = TYPE_CODE_QUALITY_INSPECTION }) => [
    {
      text: t('查看详情'),
      onPress: () => storage.pushNext(null, 'QualityDetailPage', { item: { value: { id, inspectionType } } }),
    },
  ],
};
