import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

/** This page has two names. */
const QualityCreatePage = lazyPage(() => import('./create/QualityCreatePage'));

const billPage = lazyParts(() => import('./billPages'));
const modulePage = lazyParts(() => import('./module/QualityModule'));

/** Quality bills: problems that are rectified and reviewed, accepted concealed work, and good practice. */
export const quality = {
  pages: {
    QualityModulePage: modulePage('QualityModulePage'),
    QualityModuleAcceptancePage: modulePage('QualityModuleAcceptancePage'),
    QualityModulePracticePage: modulePage('QualityModulePracticePage'),
    NewQualityModuleAcceptancePage: lazyPage(() => import('./module/NewQualityModuleAcceptancePage')),
    QualityMainPage: lazyPage(() => import('./list/QualityMainPage')),
    QualitySinglePage: lazyPage(() => import('./list/QualitySinglePage')),
    QualitySearchPage: billPage('QualitySearchPage'),
    NewPage: QualityCreatePage,
    QualityCreatePage,
    QualityDetailPage: billPage('QualityDetailPage'),
    NewReviewPage: billPage('NewReviewPage'),
    QualityStandardsPage: lazyPage(() => import('./standards/QualityStandardsPage')),
    CheckPointPage: lazyPage(() => import('./checkpoints/CheckPointPage')),
    CheckPointTreeSelectPage: lazyPage(() => import('./checkpoints/CheckPointTreeSelectPage')),
  },
  views: {
    /** The card of a bill, which messages and to-dos show, too. */
    QualityOfflineListItem: billPage('QualityListItem'),
  },
  reducers: {},
} satisfies FeatureRegistry;
