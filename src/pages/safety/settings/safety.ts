/*
 * Describes safety bills to the shared bill code: one object gathers the requests, rights, page
 * names, wording and options of this feature. Pages pass it on as `feature` or read parts of it,
 * such as the right to create before a create button appears. The title functions choose words by
 * bill type, where 'practice' has its own and another or missing type gets the inspection wording.
 */
import type { BillFeature } from '#/bills';
import { PSK_STD_DATA, QC_STATE_DELAYED } from '#/core/constants';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { getSafetyInspectionCompanies, getSafetyInspectionDetail, safetyRequests } from '#/services/safety';
import { standardDeadline } from './standardDeadline';

export const safety: BillFeature = {
  key: 'safety',
  topics: PSK_STD_DATA.SAFETY,
  checksSeveral: true,
  requests: safetyRequests,
  // Unwraps the bill from the response. An empty response gives undefined instead of an error.
  loadBill: async (...args) => (await getSafetyInspectionDetail(...args))?.data,
  config: TenantCustomConfig.safetyCustomConfig,
  usualPeople: 'safetyInspection',
  // Reads the project on each call, so a change of project takes effect without building this
  // object again.
  loadInspectors: () => getSafetyInspectionCompanies(storage.loadProject()),
  rights: {
    create: AuthorityUtil.isSafetyCreateAuthority,
    rectify: AuthorityUtil.isSafetyCreateRectify,
    review: AuthorityUtil.isSafetyCreateReview,
    remove: AuthorityUtil.isSafetyDeleteAuthority,
  },
  modelPageType: 'PAGE_TYPE_SECURITY_MODEL',
  pages: {
    create: 'SafetyCreatePage',
    detail: 'SafetyDetailPage',
    followUp: 'SafetyNewReviewPage',
    items: 'SafetyPointListPage',
    standard: 'SafetyStandardsPage',
    itemBills: 'SafetyMainPage',
    search: 'SafetySearchPage',
  },
  types: {
    inspection: { name: '安全整改', list: '安全隐患', items: '检查项', create: '新建安全检查单' },
    practice: { name: '优秀做法', list: '优秀做法清单', items: '安检项目', create: '新建优秀做法' },
    acceptance: { name: '隐蔽验收', list: '隐蔽验收清单', items: '检查项', create: '新建隐蔽验收单' },
  },
  // Joins the names of the hazards, so items named A and B give 'A、B'. A bill without a list gives
  // an empty string.
  subjectOf: ({ lurkingPerilItems = [] }) => lurkingPerilItems.map(({ name }) => name).join('、'),
  inspector: '巡检单位',
  editTitle: '编辑安全检查单',
  ownEntry: '巡检',
  overdueInTitle: [QC_STATE_DELAYED],
  sendsIssues: false,
  remembersLastBill: false,
  noDeadline: null,
  standardDeadline,
  refusesPastDeadline: false,
  showsServerMessage: false,
};

/** The title of the hazard type, depending on the type of bill. */
export const hazardTypeTitle = (type?: string) => (type === 'practice' ? '安检类型' : '隐患类型');

/**
 * `SafetyPointListPage` compares its title with the translated 'practice' text to find the type of
 * bill, so the two texts must stay different.
 */
export const hazardItemTitle = (type?: string) => (type === 'practice' ? '安检项目' : '检查项');
