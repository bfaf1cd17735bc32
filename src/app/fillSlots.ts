import { createElement } from 'react';
import { bridgeSlots } from '#/bridge/slots';
import { EditionConfig } from '#/core/edition';
import { logError } from '#/core/log';
import { lazySlots } from '#/core/registry';
import { sessionSlots, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { onOfflinePress } from '#/offline/fileTasks/webPackages/onOfflinePress';
import { offlineAnswers } from '#/offline/storedReplies';
import { isWebClient } from '#/platform/client';
import { push } from '#/platform/device/push';
import { clearCookies } from '#/platform/shell';
import { FORM, formKey } from '#/platform/storage/interruptedForm';
import { restart } from '#/platform/window/page';
import { todoSlots } from '#/records/todo/slots';
import { messageSlots } from '#/rights/messages/slots';
import { projectSlots } from '#/rights/projectSlots';
import { billSlots } from '#/services/bills/slots';
import { pushSlots } from '#/services/push';
import { downloadIdentityInfo } from '#/shell/project/projectIdentity';
import { reachesServer } from '#/transport/network/connection';
import { requestSlots } from '#/transport/request';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { openProjectStores } from './openProjectStores';

// Lower layers declare slots for functions of higher ones. They are filled here, before the first page renders.
Object.assign(sessionSlots, {
  syncTheme: () => AppTheme.syncTheme(),
  hideToast: Toast.hide,
  closeDialogs: ActionModal.close,
  forgetWebLogins: () => {
    if (!isWebClient()) clearCookies().catch((error) => logError('logins of web modules', error));
  },
  showMessage: (text: string) => Toast.info(text, 2),
  hasLightHeader: () => AppTheme.themeConfig.navBarStyle === 'dark-content',
  reachesServer,
  hasWebHome: () => Boolean(EditionConfig.homeData?.()),
  restart,
} satisfies typeof sessionSlots);
Object.assign(requestSlots, offlineAnswers);
requestSlots.storeFiles = async (text) => (await import('#/offline/waitingForms')).storeFilesOf(text);
requestSlots.insertStepIds = async (text) => (await import('#/services/bills/unseenSteps')).insertStepIds(text);
messageSlots.openOfflinePackage = ({ replaceMode, params, ...item }, navigation, module) =>
  onOfflinePress({ replacePage: replaceMode, ...item }, navigation, undefined, { ...params }, module);
// The steps of some records depend on the role of the user's firm in the project.
projectSlots.openProjectStores = async () => {
  await Promise.all([openProjectStores(), downloadIdentityInfo()]);
};
messageSlots.localPagesFolder = async () =>
  (await import('#/bridge/StatisticsHelper')).StatisticsHelper.loadLocalPath();
messageSlots.openMarkup = async (...message) =>
  (await import('#/pages/markups/openMarkupMessage')).openMarkupMessageDetail(...message);
messageSlots.replyToMarkup = async (...message) =>
  (await import('#/pages/markups/openMarkupMessage')).openMarkupMessageReply(...message);
billSlots.sendOrQueue = async (form, send) =>
  isWebClient() ? send() : (await import('#/offline/waitingForms')).sendOrQueue(form, send);
todoSlots.countOfflineTasks = async () =>
  (await (await import('#/offline/modeSwitch')).OfflineModeSwitch.loadOfflineNum()).taskNum;
const fixedPoints = async () => (await import('#/pages/fixedPoints/FixPointService')).FixPointService;
todoSlots.openFixPointTasks = async (projectId) => (await fixedPoints()).getOpenTasks(projectId);
todoSlots.keepFixPointTasks = async () => (await fixedPoints()).initOfflineData();
pushSlots.native = push;
formKey.current = () => storage.makeProjectLevelKey(FORM);
bridgeSlots.openLeftDrawer = async () => (await import('#/pages/drawers/parts')).ProjectLeftDrawer.open();
bridgeSlots.shareWX = async (...card) =>
  (await import('#/pages/documents/share/ShareManager')).ShareManager.shareWX(...card);
lazySlots.Waiting = () => createElement(LoadingView, { type: 'simple' });
