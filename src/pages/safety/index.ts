import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

const billPage = lazyParts(() => import('./billPages'));
const modulePage = lazyParts(() => import('./module/SafetyModule'));

/** Safety bills: hazards that are rectified and reviewed, and good practice. */
export const safety = {
  pages: {
    SafetyModulePage: modulePage('SafetyModulePage'),
    SafetyModulePracticePage: modulePage('SafetyModulePracticePage'),
    SafetyMainPage: lazyPage(() => import('./module/SafetyMainPage')),
    SafetySearchPage: billPage('SafetySearchPage'),
    SafetyCreatePage: lazyPage(() => import('./create/SafetyCreatePage')),
    SafetyDetailPage: billPage('SafetyDetailPage'),
    SafetyNewReviewPage: billPage('SafetyNewReviewPage'),
    SafetyPointListPage: lazyPage(() => import('./items/SafetyPointListPage')),
    SafetyStandardsPage: lazyPage(() => import('./items/SafetyStandardsPage')),
  },
  views: {
    /** The card of a bill, which messages and to-dos show, too. */
    SafetyOfflineListItem: billPage('SafetyListItem'),
  },
  reducers: {},
} satisfies FeatureRegistry;
