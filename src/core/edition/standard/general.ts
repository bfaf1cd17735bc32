import { isWebClient, platformName } from '#/platform/client';
import { BASE_CONFIG, isStandard } from '../../env';

/** Features that were built for single customers, by the names of their registries. */
type CustomerFeature = 'planTracking' | 'designDashboard' | 'newsDashboard';

export const general = {
  /** Pickers show a search box. */
  actionSheetNeedSearch: () => true,
  clientType: (): string => platformName,
  /** A customer's own edition lists only the features that were built for that customer. */
  customerFeatures: (): readonly CustomerFeature[] => ['planTracking', 'designDashboard', 'newsDashboard'],
  /** Returns the final rights on the options of a document. */
  docOptionRight: <Rights>(rights: Rights, _item?: unknown): Rights => rights,
  /** Shows the number of unread messages on the app's icon. */
  hasBadgeNumber: () => false,
  hasCreateTask: (_moduleCode?: string) => isStandard(),
  /** Document lists have entries for editing, sharing and transfers. */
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
  /** Users other than the responsible one can use the actions of a plan node. */
  planAllowAllOperation: () => false,
  planShowNodeHistory: () => true,
  planValidNodeReview: () => true,
  /** If empty, the update check uses its own key. */
  updateAppKey: () => '',
  useNewBimModulePage: isStandard,
  /** Inspection forms take their data sources and defaults from the standards. */
  useStandardDefaultSetting: isStandard,

  showShareMenu: () => true,
  /** Shows the user's name as a watermark on every page. Pictures cannot be saved then. */
  hasAppWatermark: isStandard,
  /** Photos get a watermark. */
  hasWaterMarkFunction: () => true,

  isHiddenOfflineManage: () => false,
  isStandardTask: isStandard,
  showStandardToDoList: () => true,

  isSortByOrderNum: () => false,
};
