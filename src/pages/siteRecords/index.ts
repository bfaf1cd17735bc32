import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

const logForms = lazyParts(() => import('./logs/forms'));

/** What is recorded on site day by day: the log, who is there, and what keeps people safe and healthy. */
export const siteRecords: FeatureRegistry = {
  pages: {
    ConstructionLogListPage: lazyPage(() => import('./logs/ConstructionLogListPage')),
    ConstructionLogDetailPage: lazyPage(() => import('./logs/ConstructionLogDetailPage')),
    ConstructionLogListFilterTimePage: lazyPage(() => import('./logs/ConstructionLogListFilterTimePage')),
    ConstructionLogAddPage: logForms('ConstructionLogAddPage'),
    ConstructionLogProblemAddPage: logForms('ConstructionLogProblemAddPage'),
    ConstructionLogSummaryPage: logForms('ConstructionLogSummaryPage'),
  },
  views: {},
  reducers: {},
};
