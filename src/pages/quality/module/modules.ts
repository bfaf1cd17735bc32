/*
 * Holds the tab title, the status tabs and the filter of each bill type that has its own page. The
 * filters are functions, so the edition and the session are read when a filter is requested, not
 * when the module loads.
 */
import { problemFilter, sourceGroup } from '#/bills/list';
import type { BillModule } from '#/bills/pages';
import { CLASSIFY_STATUS_LIST_NEW, CLASSIFY_STATUS_PRACTICE_LIST_NEW } from '#/core/constants';
import { EditionConfig } from '#/core/edition';
import { storage } from '#/core/session';
import { choice, filterOf, group } from '#/records/lists/listFilter';
import { quality } from '../settings/quality';

/** The types of bills that have their own page. */
export type QualityModuleType = 'inspection' | 'acceptance' | 'practice';

/**
 * The `Record` type makes the compiler demand an entry for each member of `QualityModuleType`.
 */
export const qualityModules: Record<QualityModuleType, BillModule> = {
  inspection: {
    type: 'inspection',
    tab: '质检问题',
    tabs: CLASSIFY_STATUS_LIST_NEW,
    hasCreateNext: true,
    filterInfo: () =>
      problemFilter(
        quality,
        EditionConfig.loadQualityInspectionFilterItem('qcState', '单据状态'),
        EditionConfig.isThirdPartyInQualityFilter(),
      ),
  },
  acceptance: {
    type: 'acceptance',
    tab: '验收清单',
    tabs: CLASSIFY_STATUS_LIST_NEW,
    // The states are listed here instead of coming from the edition, and the closed one carries a
    // second value.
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
        sourceGroup(storage.isSGDW()),
      ),
  },
  practice: {
    type: 'practice',
    tab: '优秀做法清单',
    tabs: CLASSIFY_STATUS_PRACTICE_LIST_NEW,
    filterInfo: () => filterOf(sourceGroup(storage.isSGDW())),
  },
};
