import { CLASSIFY_STATUS_LIST_NEW, CLASSIFY_STATUS_PRACTICE_LIST_NEW, type ListTab } from '#/core/constants';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { choice, filterOf, group, timeGroup } from '#/pages/common/inspectionList';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import type { FilterInfo } from '#/widgets/FilterPaneView';
import { quality } from '../settings/quality';

/** The kinds of bills that have a page of their own. */
export type QualityModuleType = 'inspection' | 'acceptance' | 'practice';

interface QualityModule {
  /** Title of the tab with the bills. */
  tab: string;
  tabs: readonly ListTab[];
  mayCreate: () => boolean;
  /** The form explains how deadlines are counted. */
  showIssueNote: boolean;
  /** The catalogue is chosen by the kind of building. */
  hasBuildingMenu: () => boolean;
  filterInfo: () => FilterInfo;
}

/** A contractor raises no bills where firms are kept apart. */
const sources = (hidesOwn: boolean) => [
  !hidesOwn && choice('我创建的', 'MINE'),
  choice('抄送我的', 'CC'),
  choice('其它', 'OTHER'),
];

/** The states of problems, under the names that the tenant has for them. */
const problemStates = () => {
  const { enabled, mapData = [] } = quality.config().list.inspectionStates ?? {};
  const { items } = EditionConfig.loadQualityInspectionFilterItem('qcState', '单据状态');
  const ownName = (name: string) => (enabled && mapData.find((one) => one.name === name)?.showName) || name;
  return items.map(({ name, value, value2 }) => choice(ownName(name), value, { value2 }));
};

export const qualityModules: Record<QualityModuleType, QualityModule> = {
  inspection: {
    tab: '质检问题',
    tabs: CLASSIFY_STATUS_LIST_NEW,
    mayCreate: AuthorityUtil.isQualityCreate,
    showIssueNote: true,
    hasBuildingMenu: EditionConfig.hasBusinessTypes,
    filterInfo: () =>
      filterOf(
        group('单据状态', 'qcState', ...problemStates()),
        group(
          '单据来源',
          'sources',
          ...sources(storage.isSGDW() && Boolean(quality.config().form.limitUser)),
          choice('整改通知单', 'RECTIFICATION_NOTICE'),
          EditionConfig.isThirdPartyInQualityFilter() && choice('第三方巡检', 'Tellan_ThirdPartyList_Mobile'),
        ),
        timeGroup(),
      ),
  },
  acceptance: {
    tab: '验收清单',
    tabs: CLASSIFY_STATUS_LIST_NEW,
    mayCreate: AuthorityUtil.isQualityAcceptCreate,
    showIssueNote: false,
    hasBuildingMenu: () => false,
    filterInfo: () =>
      filterOf(
        group(
          '单据状态',
          'qcState',
          choice('待整改', 'unrectified'),
          choice('待复查', 'unreviewed'),
          choice('已超期', 'delayed'),
          choice('已关闭', 'reviewed', { value2: 'practiceReviewed' }),
          choice('已验收', 'accepted'),
        ),
        group('单据来源', 'sources', ...sources(storage.isSGDW())),
      ),
  },
  practice: {
    tab: '优秀做法清单',
    tabs: CLASSIFY_STATUS_PRACTICE_LIST_NEW,
    mayCreate: AuthorityUtil.isQualityPracticeCreate,
    showIssueNote: false,
    hasBuildingMenu: EditionConfig.hasBusinessTypes,
    filterInfo: () => filterOf(group('单据来源', 'sources', ...sources(storage.isSGDW()))),
  },
};

/** What the create page is told about the kind of bill. */
export const createParams = (type: QualityModuleType) => ({
  qualityType: { code: type, name: t(quality.types[type]?.name ?? '') },
  qualityTitle: t(quality.types[type]?.create ?? ''),
  showIssueNote: qualityModules[type].showIssueNote,
});
