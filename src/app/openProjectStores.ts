import { logError } from '#/core/log';
import { isWebClient } from '#/platform/client';
import { fetchClientFiles } from '#/platform/window/clientFiles';
import { keepTrying } from '#/transport/network/keepTrying';

const clientFiles = keepTrying("the client's own files", fetchClientFiles);

const openFiles = async (): Promise<void> => {
  const { OfflineManager2 } = await import('#/offline/fileTasks');
  await OfflineManager2.initManager();
};

/** Makes charts and the offline pages of modules available without a network. */
const openPages = async (): Promise<void> => {
  const { openOwnPages } = await import('#/bridge/ownPages');
  await openOwnPages();
};

/** Updates the pages that show queues, and reminds the user of unsent forms. */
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

/** Makes downloaded bills available offline, both to read and to change. */
const openBills = async (): Promise<void> => {
  const [{ answerFromBills, offlineForms, continueDownloads, keepRenewing }, { inspectionFormSlots }] =
    await Promise.all([import('#/offline/bills'), import('#/services/inspectionForms')]);
  answerFromBills();
  inspectionFormSlots.load = async () => offlineForms;
  void continueDownloads().catch((error) => logError('downloads of bills', error));
  void keepRenewing().catch((error) => logError('copies of bills', error));
};

/** Continues interrupted transfers of documents. */
const openTransfers = async (): Promise<void> => {
  const { resumeTransfers } = await import('#/offline/documentTransfers');
  await resumeTransfers();
};

/** Sends waiting forms, even if their user now works in another project. */
const openForms = async (): Promise<void> => {
  const { keepSendingForms } = await import('#/offline/waitingForms/sendForms');
  await keepSendingForms();
};

/** Sends visits that were recorded offline as soon as there is a network. */
const openVisits = async (): Promise<void> => {
  const { keepSendingFixPoints } = await import('#/offline/fixedPoints');
  await keepSendingFixPoints();
};

/** Sends the notices about records that could not be sent before. */
const openNotices = async (): Promise<void> => {
  const { sendNotices } = await import('#/services/bills/notices');
  await sendNotices();
};

/** Makes the drawings and models on the device available offline, and continues their downloads. */
const openPackages = async (): Promise<void> => {
  const [{ BimFileChooserPageUtil, openModels }, { modelUpdateSlots }] = await Promise.all([
    import('#/offline/models'),
    import('#/preview/ModelUpdateNoticeBar'),
  ]);
  modelUpdateSlots.isQualityModelUpdate = BimFileChooserPageUtil.isQualityModelUpdate;
  await openModels();
};

/**
 * Opens the files, transfers and waiting forms that the device stores for the current project. The web edition only
 * stores document transfers and notices about records.
 */
export const openProjectStores = async (): Promise<void> => {
  void openNotices().catch((error) => logError('what follows records', error));
  void openTransfers().catch((error) => logError('document transfers', error));
  if (isWebClient()) return;
  void clientFiles.begin().catch((error) => logError("the client's own files", error));
  void openPages().catch((error) => logError("the client's own web pages", error));
  void openForms().catch((error) => logError('forms that wait to be sent', error));
  void openVisits().catch((error) => logError('visits that wait to be sent', error));
  void openPackages().catch((error) => logError('drawings and models on the device', error));
  await Promise.all([openFiles(), openBills(), openQueues()]);
};
