/*
 * Registers the pages and the shared list item of the measurement feature under fixed names. The
 * names are a contract: code such as StateHeader and ItemCard opens pages by passing them as
 * strings to storage.pushNext, so renaming a key here breaks those calls without an error at the
 * call itself. Each page is given as a function that imports it, which keeps the modules out of
 * the static imports. "satisfies" checks the shape but preserves the exact keys in the type.
 */
import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

/**
 * Takes the name of an export and gives that part of the module. The name used under "views" must
 * therefore match the export in the list item's file.
 */
const card = lazyParts(() => import('./list/MeasurementListItem'));

/** Measurements of finished works. Anything out of tolerance is rectified and measured again. */
export const measurement = {
  pages: {
    MeasurementModulePage: lazyPage(() => import('./list/MeasurementModulePage')),
    MeasurementSearchPage: lazyPage(() => import('./list/MeasurementSearchPage')),
    MeasurementListHistoryPage: lazyPage(() => import('./list/MeasurementListHistoryPage')),
    MeasurementDetailPage: lazyPage(() => import('./detail/MeasurementDetailPage')),
    MeasurementBasicInfoPage: lazyPage(() => import('./create/MeasurementBasicInfoPage')),
    MeasurementPartialPage: lazyPage(() => import('./create/MeasurementPartialPage')),
    MeasurementElementTypePage: lazyPage(() => import('./create/MeasurementElementTypePage')),
    MeasurementItemListPage: lazyPage(() => import('./create/MeasurementItemListPage')),
    MeasurementParticipantPage: lazyPage(() => import('./create/MeasurementParticipantPage')),
    MeasurementEditPage: lazyPage(() => import('./create/MeasurementEditPage')),
    TreeSelectPage: lazyPage(() => import('./create/TreeSelectPage')),
    MeasurementRecordListPage: lazyPage(() => import('./record/MeasurementRecordListPage')),
    MeasurementRecordAddPage: lazyPage(() => import('./record/MeasurementRecordAddPage')),
    MeasurementItemDetailPage: lazyPage(() => import('./record/MeasurementItemDetailPage')),
    MeasurementResultPage: lazyPage(() => import('./result/MeasurementResultPage')),
    MeasurementReviewCreatePage: lazyPage(() => import('./review/MeasurementReviewCreatePage')),
    MeasurementReviewResultPage: lazyPage(() => import('./review/MeasurementReviewResultPage')),
    MeasurementRectificationCreatePage: lazyPage(() => import('./rectification/MeasurementRectificationCreatePage')),
  },
  views: {
    /** Also used in the search across all features. */
    MeasurementListItem: card('MeasurementListItem'),
  },
  reducers: {},
} satisfies FeatureRegistry;
