import { t } from '#/core/i18n';
import type { OutOpenData } from '#/core/kept/localValues';
import type { PageName } from '#/core/pages';
import { storage } from '#/core/session';

/**
 * Anybody can write a link, so it opens only what shows something: records by their ids, lists, and web modules by their
 * codes. None of these pages films, sends or logs in by being opened, nor shows what its opener says.
 */
const pages: readonly PageName[] = [
  'AnalysisMainPage',
  'BuildNodePage',
  'ConstructionLogDetailPage',
  'ConstructionLogListPage',
  'CredentialDetailPage',
  'CredentialListPage',
  'DisinfectionSterilizationListPage',
  'DocProjectMainPage',
  'EnterpriseHomePage',
  'EnterpriseMainPage',
  'EquipmentDetailPage',
  'EquipmentListPage',
  'EquipmentRecordHomePage',
  'FacilityDetailPage',
  'FeedbackPage',
  'FixPointInspectionDetailPage',
  'FixPointInspectionListPage',
  'GraphicProgressDetailPage',
  'GraphicProgressDetailSimplePage',
  'H5ProjectHomePage',
  'H5ProjectMainPage',
  'HazardDetailPage',
  'HazardListPage',
  'HomePage',
  'InspectionFormDetailPage',
  'InspectionFormModulePage',
  'InternalMainPage',
  'InternalNodePage',
  'MainPage',
  'MeasurementDetailPage',
  'MeasurementModulePage',
  'MessageCenterPage',
  'MissionsPage',
  'MonthInspectionListPage',
  'MyToDoListPage',
  'PatrolInspectionDetailPage',
  'PatrolInspectionEnvironmentDetailPage',
  'PatrolInspectionMainPage',
  'PatrolInspectionOtherDetailPage',
  'PatrolInspectionQualityDetailPage',
  'PatrolInspectionSafetyDetailPage',
  'ProcessMainPage',
  'ProcessNodeDetailPage',
  'ProjectHomePage',
  'ProjectImageProgressPage',
  'ProjectMainPage',
  'ProjectPage',
  'QualityDetailPage',
  'QualityModuleAcceptancePage',
  'QualityModulePage',
  'QualityModulePracticePage',
  'RTCTasksPage',
  'SafetyDetailPage',
  'SafetyMainPage',
  'SafetyModulePage',
  'SafetyModulePracticePage',
  'SampleProjectDetailPage',
  'SampleProjectListPage',
  'SeasonInspectionListPage',
  'SeasonInspectionProblemDetailPage',
  'SuppliesListPage',
  'TaskApprovalDetailPage',
  'TaskApprovalDoneListPage',
  'TaskApprovalListPage',
  'TemperatureListPage',
  'ThirdPage',
  'VisitorListPage',
  'WQVEntryPage',
  'WeeklyPage',
];

const isListed = (name: string): boolean => pages.some((page) => page === name);

/** The first page that a link asks for; the home for any that is not for links. */
export const linkedPage = (name: string | null): string | undefined => (name && isListed(name) ? name : undefined);

/** What names a record: its ids, codes and kinds. How a page looks, what it says and what it loads is no link's business. */
const naming = /^(id|type|state|item|value|params|\w+(Id|Code|Type))$/;

const wrong = () => new SyntaxError(t('打开参数无效'));

/** An id that is more than an id would change the address that it stands in. */
const namesIn = (given: object): OutOpenData =>
  Object.fromEntries(
    Object.entries(given).flatMap(([name, value]) => {
      if (!naming.test(name) || value === null || Array.isArray(value)) return [];
      if (typeof value === 'object') return [[name, namesIn(value)]];
      if (!/^[\w-]*$/.test(String(value))) throw wrong();
      return [[name, value]];
    }),
  );

/** The item that a link wants opened. One that is not for links throws. */
export const linkedItem = (text: string): OutOpenData => {
  const given: unknown = JSON.parse(text);
  if (typeof given !== 'object' || given === null) throw wrong();
  const item = namesIn(given);
  const type = String(item.type ?? '');
  // Other names are kinds of records, which the settings of a module explain.
  if (Object.hasOwn(storage.screens, type) && !isListed(type)) throw wrong();
  return item;
};
