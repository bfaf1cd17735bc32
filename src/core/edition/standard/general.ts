import { isWebClient, platformName } from '#/platform/client';
import { BASE_CONFIG, isStandard } from '../../env';

/** What was built for single customers: the registries of these names. */
type CustomerFeature = 'planTracking' | 'designDashboard' | 'newsDashboard';

export const general = {
  /** Pickers show a search box. */
  actionSheetNeedSearch: () => true,
  clientType: (): string => platformName,
  /** A customer's own edition names only what was built for that customer. */
  customerFeatures: (): readonly CustomerFeature[] => ['planTracking', 'designDashboard', 'newsDashboard'],
  /** The final rights on the options of a document entry. */
  docOptionRight: <Rights>(rights: Rights, _item?: unknown): Rights => rights,
  /** Unread counts on the launcher icon. */
  hasBadgeNumber: () => false,
  hasCreateTask: (_moduleCode?: string) => isStandard(),
  /** Edit, share and transfer entries of the document lists. */
  hasDocExtMenus: () => true,
  hasInnerLoginModule: () => false,
  hasInpsectionFormsModule: () => true,
  hasOfflineModule: () => true,
  hasOfflinePTrace: () => true,
  hasPatrolInpspectionBatchAssignment: () => false,
  hasPatrolInpspectionEnvironmentManagementModule: () => false,
  hasProjectModule: () => false,
  hasSupervisionFunc: () => isWebClient() && BASE_CONFIG.TEST_MODE !== '' && isStandard(),
  hasVideo: isStandard,
  /** The build is for head-mounted devices. */
  isHardwareClient: () => false,
  /** Refreshing the portal also refreshes the login token. */
  isHasRefreshTokenAuthorities: () => false,
  isPortraitMode: () => true,
  /** Plan node actions are open to users other than the responsible one. */
  planAllowAllOperation: () => false,
  planShowNodeHistory: () => true,
  planValidNodeReview: () => true,
  /** Empty: the update check takes its own key. */
  updateAppKey: () => '',
  useNewBimModulePage: isStandard,
  /** Inspection forms take their data sources and defaults from the standards. */
  useStandardDefaultSetting: isStandard,

  showShareMenu: () => true,
  /** The user's name lies over every page; pictures can't be saved then. */
  hasAppWatermark: isStandard,
  /** Photos carry a watermark. */
  hasWaterMarkFunction: () => true,

  isHiddenOfflineManage: () => false,
  isStandardTask: isStandard,
  showStandardToDoList: () => true,

  isSortByOrderNum: () => false,
};
