/*
 * Describes the bill lists of the two safety modules: their wording, status tabs and filters.
 * `SafetyModule` looks up the entry by type and hands it to the shared module page.
 */
import { problemFilter, sourceGroup } from '#/bills/list';
import type { BillModule } from '#/bills/pages';
import { CLASSIFY_STATUS_LIST_NEW, CLASSIFY_STATUS_SAFETY_PRACTICE_LIST_NEW } from '#/core/constants';
import { EditionConfig } from '#/core/edition';
import { storage } from '#/core/session';
import { filterOf } from '#/records/lists/listFilter';
import { safety } from '../settings/safety';

export const safetyModules: Record<'inspection' | 'practice', BillModule> = {
  inspection: {
    type: 'inspection',
    tab: '安全隐患',
    tabs: CLASSIFY_STATUS_LIST_NEW,
    hasCreateNext: true,
    // A function, so that the edition's settings are read when the filter is needed and not when
    // this module is loaded.
    filterInfo: () =>
      problemFilter(
        safety,
        EditionConfig.loadSafetyInspectionFilterItem('qcState', '单据状态'),
        EditionConfig.isThirdPartyInSafetyFilter(),
      ),
  },
  practice: {
    type: 'practice',
    tab: '优秀做法清单',
    tabs: CLASSIFY_STATUS_SAFETY_PRACTICE_LIST_NEW,
    filterInfo: () => filterOf(sourceGroup(storage.isSGDW())),
  },
};
