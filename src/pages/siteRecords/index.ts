/*
 * Registers the pages and the card of this feature by name, without loading their code yet. Each
 * `import()` stands inside a function, so a module is fetched only when that function is called.
 * `lazyPage` serves modules that are registered for one page, and `lazyParts` serves modules from
 * which a part is picked by name. `satisfies` checks the object against the registry type and
 * still keeps its exact keys.
 */
import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

/**
 * One loader serves three pages of the same module, so the import path is written once.
 */
const logForms = lazyParts(() => import('./logs/forms'));
const checks = lazyParts(() => import('./credentials/records'));
const contacts = lazyParts(() => import('./contacts'));
/**
 * The name given to the loader must be that of an export of the module, such as
 * `TemperatureListPage`, which is also its key in the registry.
 */
const temperatures = lazyParts(() => import('./health/temperatures'));
const visitors = lazyParts(() => import('./health/visitors'));
/**
 * Needed only for the form: the vehicle listing reaches the visitor page through a direct import
 * in the visitors module.
 */
const vehicles = lazyParts(() => import('./health/vehicles'));
const disinfection = lazyParts(() => import('./health/disinfection'));
const stock = lazyParts(() => import('./supplies/stock'));

/** The daily records of a site: the log, attendance, safety and health. */
export const siteRecords = {
  pages: {
    ConstructionLogListPage: lazyPage(() => import('./logs/ConstructionLogListPage')),
    ConstructionLogDetailPage: lazyPage(() => import('./logs/ConstructionLogDetailPage')),
    ConstructionLogListFilterTimePage: lazyPage(() => import('./logs/ConstructionLogListFilterTimePage')),
    ConstructionLogAddPage: logForms('ConstructionLogAddPage'),
    ConstructionLogProblemAddPage: logForms('ConstructionLogProblemAddPage'),
    ConstructionLogSummaryPage: logForms('ConstructionLogSummaryPage'),
    ClockInPage: lazyPage(() => import('./clockIn/ClockInPage')),
    RecordListPage: lazyPage(() => import('./clockIn/RecordListPage')),
    CredentialAddPage: lazyPage(() => import('./credentials/CredentialAddPage')),
    CredentialCheckInfoPage: lazyPage(() => import('./credentials/CredentialCheckInfoPage')),
    CredentialProblemPage: lazyPage(() => import('./credentials/CredentialProblemPage')),
    CredentialListPage: checks('CredentialListPage'),
    CredentialDetailPage: checks('CredentialDetailPage'),
    EnterpriseEmergencyContactView: contacts('EnterpriseEmergencyContactView'),
    ProjectEmergencyContactView: contacts('ProjectEmergencyContactView'),
    TemperatureListPage: temperatures('TemperatureListPage'),
    TemperatureLedgerPage: temperatures('TemperatureLedgerPage'),
    TemperatureAddPage: temperatures('TemperatureAddPage'),
    VisitorListPage: visitors('VisitorListPage'),
    VisitorAddPage: visitors('VisitorAddPage'),
    VehicleAddPage: vehicles('VehicleAddPage'),
    DisinfectionSterilizationListPage: disinfection('DisinfectionSterilizationListPage'),
    DisinfectionSterilizationNewPage: disinfection('DisinfectionSterilizationNewPage'),
    DisinfectionSterilizationDetailPage: disinfection('DisinfectionSterilizationDetailPage'),
    SuppliesListPage: stock('SuppliesListPage'),
    SuppliesDetailPage: stock('SuppliesDetailPage'),
    SuppliesNewPage: lazyPage(() => import('./supplies/SuppliesNewPage')),
  },
  views: { ConstructionLogCard: lazyParts(() => import('./logs/ConstructionLogCard'))('ConstructionLogCard') },
  reducers: {},
} satisfies FeatureRegistry;
