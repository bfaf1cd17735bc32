/*
 * Registers the pages and views for materials under the names by which the rest of the app opens
 * them. Every entry is wrapped in a lazy loader with its own import function, so listing a page
 * here does not import its module directly. Several route names can share one page: the four that
 * use stepPage differ in nothing but the name of the route. Renaming a key breaks the calls that
 * open the page by that name, such as storage.pushNext with 'EquipmentSearchPage'.
 */
import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

/** One page for all steps. The name of the route determines the step. */
const stepPage = lazyPage(() => import('./steps/FacilityStepPage'));
/**
 * Picks single exports from one shared module. The names passed to it must match exports of
 * listPages, which is why that module also passes on EquipmentRecordCell from its own file.
 */
const entryRecords = lazyParts(() => import('./entryRecords/listPages'));

/** Deliveries of materials and devices, from their arrival to the laboratory's report. */
export const materials = {
  pages: {
    EquipmentListPage: lazyPage(() => import('./EquipmentListPage')),
    FacilityApplyPage: lazyPage(() => import('./apply/FacilityApplyPage')),
    FacilityNameListPage: lazyPage(() => import('./apply/FacilityNameListPage')),
    FacilityAddPage: lazyPage(() => import('./apply/FacilityAddPage')),
    FacilityTypePage: lazyPage(() => import('./apply/FacilityTypePage')),
    FacilityAcceptancePage: stepPage,
    FacilityTestPage: stepPage,
    FacilityReportPage: stepPage,
    FacilityExitConfirmPage: stepPage,
    FacilityStandardsPage: lazyPage(() => import('./steps/FacilityStandardsPage')),
    FacilityDetailPage: lazyPage(() => import('./FacilityDetailPage')),
    EquipmentRecordHomePage: entryRecords('EquipmentRecordHomePage'),
    EquipmentRecordListPage: entryRecords('EquipmentRecordListPage'),
    EquipmentSearchPage: entryRecords('EquipmentSearchPage'),
    EquipmentDetailPage: lazyPage(() => import('./entryRecords/EquipmentDetailPage')),
    EquipmentManagementListPage: lazyPage(() => import('./register/EquipmentManagementListPage')),
    EquipmentManagementDetailPage: lazyPage(() => import('./register/EquipmentManagementDetailPage')),
    EquipmentManagementAddPage: lazyPage(() => import('./register/EquipmentManagementAddPage')),
  },
  views: {
    DeliveryCard: lazyPage(() => import('./DeliveryCard')),
    EquipmentRecordCell: entryRecords('EquipmentRecordCell'),
    EquipmentRecordTabsView: entryRecords('EquipmentRecordTabsView'),
  },
  reducers: {},
} satisfies FeatureRegistry;
