import { logError } from '#/core/log';
import { isWebClient } from '#/platform/client';

const openFiles = async (): Promise<void> => {
  const { OfflineManager2 } = await import('#/offline/fileTasks');
  await OfflineManager2.initManager();
};

/** Charts and the modules' own offline pages need no network. */
const openPages = async (): Promise<void> => {
  const { openOwnPages } = await import('#/bridge/ownPages');
  await openOwnPages();
};

/** Tells what waits to be sent, and reminds the user of it. */
const openQueues = async (): Promise<void> => {
  const [{ modeSwitchSlots, OfflineModeSwitch }, { StatisticsHelper }, { AuthorityUtil }] = await Promise.all([
    import('#/offline/modeSwitch'),
    import('#/bridge/StatisticsHelper'),
    import('#/rights/AuthorityUtil'),
  ]);
  modeSwitchSlots.loadLocalPath = StatisticsHelper.loadLocalPath;
  await OfflineModeSwitch.reset();
  await OfflineModeSwitch.init(AuthorityUtil);
};

/** Bills that were downloaded by condition are listed and changed without a network. */
const openBills = async (): Promise<void> => {
  const [{ answerFromBills, formsHere, goOnWithJobs, keepRenewing }, { inspectionFormSlots }] = await Promise.all([
    import('#/offline/bills'),
    import('#/services/inspectionForms'),
  ]);
  answerFromBills();
  inspectionFormSlots.load = async () => formsHere;
  void goOnWithJobs().catch((error) => logError('downloads of bills', error));
  void keepRenewing().catch((error) => logError('copies of bills', error));
};

/** Documents that were on their way go on. */
const openTransfers = async (): Promise<void> => {
  const { resumeTransfers } = await import('#/offline/documentTransfers');
  await resumeTransfers();
};

/** Forms that nobody has decided about go out wherever their user stands. */
const openForms = async (): Promise<void> => {
  const { keepSendingForms } = await import('#/offline/forms/sendForms');
  await keepSendingForms();
};

/** Visits that were recorded without a network are sent once there is one. */
const openVisits = async (): Promise<void> => {
  const { keepSendingFixPoints } = await import('#/offline/fixedPoints');
  await keepSendingFixPoints();
};

/** What should have followed a record, but could not. */
const openNotices = async (): Promise<void> => {
  const { sendNotices } = await import('#/services/bills/notices');
  await sendNotices();
};

/** Drawings and models on the device open without a network; those on their way to it go on. */
const openPackages = async (): Promise<void> => {
  const [{ BimFileChooserPageUtil, openModels }, { modelUpdateSlots }] = await Promise.all([
    import('#/offline/models'),
    import('#/preview/ModelUpdateNoticeBar'),
  ]);
  modelUpdateSlots.isQualityModelUpdate = BimFileChooserPageUtil.isQualityModelUpdate;
  await openModels();
};

/**
 * Opens the files, transfers and waiting forms that the device keeps for the current project. The web edition keeps
 * nothing but the transfers of documents, and what has to be told of a record.
 */
export const openProjectStores = async (): Promise<void> => {
  void openNotices().catch((error) => logError('what follows records', error));
  void openTransfers().catch((error) => logError('document transfers', error));
  if (isWebClient()) return;
  void openPages().catch((error) => logError("the client's own web pages", error));
  void openForms().catch((error) => logError('forms that wait to be sent', error));
  void openVisits().catch((error) => logError('visits that wait to be sent', error));
  void openPackages().catch((error) => logError('drawings and models on the device', error));
  await Promise.all([openFiles(), openBills(), openQueues()]);
};
