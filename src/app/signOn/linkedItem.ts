import { t } from '#/core/i18n';
import type { OutOpenData } from '#/core/kept/localValues';
import type { PageName } from '#/core/pages';
import { storage } from '#/core/session';

/**
 * Anybody can create a link, so links only open pages that show data: records by their ids, lists, and web modules by
 * their codes. Opening one of these pages never films, sends or logs in, and it shows no text from the link.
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

/** The first page that a link requests. Undefined, which opens the home, if links may not open it. */
export const linkedPage = (name: string | null): string | undefined => (name && isListed(name) ? name : undefined);

/**
 * The members that identify a record: its ids, codes and types. A link must not decide how a page looks, what it says
 * or what it loads.
 */
const naming = /^(id|type|state|item|value|params|\w+(Id|Code|Type))$/;

const wrong = () => new SyntaxError(t('打开参数无效'));

/** Refuses ids with special characters, because they could change the address into which they are inserted. */
const namesIn = (given: object): OutOpenData =>
  Object.fromEntries(
    Object.entries(given).flatMap(([name, value]) => {
      if (!naming.test(name) || value === null || Array.isArray(value)) return [];
      if (typeof value === 'object') return [[name, namesIn(value)]];
      if (!/^[\w-]*$/.test(String(value))) throw wrong();
      return [[name, value]];
    }),
  );

/** The item that a link opens. Throws if links may not open it. */
export const linkedItem = (text: string): OutOpenData => {
  const given: unknown = JSON.parse(text);
  if (typeof given !== 'object' || given === null) throw wrong();
  const item = namesIn(given);
  const type = String(item.type ?? '');
  // Other names are types of records, which the settings of a module explain.
  if (Object.hasOwn(storage.screens, type) && !isListed(type)) throw wrong();
  return item;
};
