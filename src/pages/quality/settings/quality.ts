/*
 * Describes quality bills to the shared bill code through requests, rights, page names, texts and
 * switches. Pages pass the whole object on as their feature, or read a page name or a text from
 * it, so a renamed key affects them as well.
 */
import type { BillFeature } from '#/bills';
import { PSK_STD_DATA, QC_STATE_DELAYED, QC_STATE_DELAYED_UNREVIEWED } from '#/core/constants';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { getInspectionCompanies, getQualityInspectionDetail, qualityRequests } from '#/services/quality';

/**
 * The rights are stored as bare functions, so a call through `rights` does not have
 * `AuthorityUtil` as its `this`.
 */
export const quality: BillFeature = {
  key: 'quality',
  topics: PSK_STD_DATA.QUALITY,
  checksSeveral: false,
  requests: qualityRequests,
  loadBill: getQualityInspectionDetail,
  config: TenantCustomConfig.qualityCustomConfig,
  usualPeople: 'qualityInspection',
  // The arrow function delays reading the project until the inspectors are requested. Read at
  // module load, the project of that moment would stay fixed.
  loadInspectors: () => getInspectionCompanies(storage.loadProject()),
  rights: {
    create: AuthorityUtil.isQualityCreateAuthority,
    rectify: AuthorityUtil.isQualityCreateRectifyAuthority,
    review: AuthorityUtil.isQualityCreateReviewAuthority,
    remove: AuthorityUtil.isQualityDeleteAuthority,
  },
  modelPageType: 'PAGE_TYPE_QUALITY_MODEL',
  pages: {
    create: 'NewPage',
    detail: 'QualityDetailPage',
    followUp: 'NewReviewPage',
    items: 'CheckPointPage',
    standard: 'QualityStandardsPage',
    itemBills: 'QualityMainPage',
    search: 'QualitySearchPage',
  },
  types: {
    inspection: { name: '问题整改', list: '质检问题', items: '质检项目', create: '新建质检问题' },
    practice: { name: '优秀做法', list: '优秀做法清单', items: '质检项目', create: '新建优秀做法' },
    acceptance: { name: '隐蔽验收', list: '隐蔽验收清单', items: '质检项目', create: '新建隐蔽验收单' },
    acceptance_new: { name: '隐蔽验收', list: '隐蔽验收清单', items: '验收项目', create: '新建验收单' },
  },
  subjectOf: ({ qualityCheckpointName }) => qualityCheckpointName,
  inspector: '检查单位',
  editTitle: '编辑质量检查单',
  ownEntry: '检查',
  overdueInTitle: [QC_STATE_DELAYED, QC_STATE_DELAYED_UNREVIEWED],
  sendsIssues: true,
  remembersLastBill: true,
  noDeadline: '',
  refusesPastDeadline: true,
  showsServerMessage: true,
};
