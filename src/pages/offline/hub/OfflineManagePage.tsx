/*
 * Prepares a project for offline work and switches the mode. The basic data comes first: the rows
 * for downloads and for the log, and the way into offline mode, all run through a check that it is
 * on the device. Downloading it starts with a question, asks the rights which parts are needed and
 * ends by naming what is missing. The number of waiting forms is kept up to date by the topic of
 * the form queue.
 */
import { ScrollView, StyleSheet } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { inColumn } from '#/core/tokens';
import { OfflineModeSwitch } from '#/offline/modeSwitch';
import { cacheProject } from '#/offline/projectDownload';
import { isSent, queueTopic, TaskItemStates, TaskManager } from '#/offline/projectQueues';
import { isProjectCached } from '#/offline/projectState';
import { FootBar } from '#/records';
import { loadPageRights } from '#/rights/pageRights';
import { predicates } from '#/rights/predicates';
import { presentUser } from '#/services/tenant/place';
import { changeModeAtOnce, goOffline } from '#/shell/changeMode';
import type { MenuNavigation } from '#/shell/menu';
import { SettingRow } from '#/shell/settingRows';
import { worksOffline } from '#/transport/network/connection';
import { Badge } from '#/widgets/Badge';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { useRecord } from '#/widgets/lists/useRecord';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { Intro } from '../Intro';
import { refuseToCache } from './refuseToCache';

/** In seconds. The downloads run one after another, and connections on site are slow. */
const PATIENCE = 300;

/** Whether to download fixed-point visits. Visits that are safety records can only be made online. */
const needsVisits = async (): Promise<boolean> => {
  // The rights must be loaded before the predicates below are asked. If loading fails, the error
  // is only logged and the predicates answer from what they have, so the rest of the download can
  // go on.
  await loadPageRights('FixPointInspectionListPage').catch((error) => logError('rights on visits', error));
  return predicates.isFixPointShow() && !predicates.isBrowseFixPointSafety();
};

/**
 * Handles its own errors, so the dialog can start it without waiting.
 */
const cache = async (): Promise<void> => {
  Toast.loading(t('缓存中'), PATIENCE);
  // Noted before the long download and checked after it. If the check throws, the catch below
  // reports a failure instead of success.
  const user = presentUser();
  try {
    // The rights on visits are awaited while the argument is built, so no download starts before
    // they are settled. The result lists the parts that are missing: with A and B, the message
    // ends in A、B, and an empty list means success.
    const missing = await cacheProject({
      quality: predicates.isQualityShow(),
      safety: predicates.isSafetyShow(),
      measurement: predicates.isMeasurementShow(),
      inspectionForms: predicates.isInspectionFormShow(),
      fixedPoints: await needsVisits(),
      patrols: predicates.isPatrolShow(),
    });
    user.check();
    Toast.hide();
    if (!missing.length) Toast.success(t('缓存完成'));
    else ActionModal.alertTip(t('缓存失败'), t('未缓存：{{names}}', { names: missing.join('、') }));
  } catch (error) {
    logError('basic data', error);
    Toast.fail(t('缓存失败'));
  }
};

const askToCache = () => {
  // A true result ends here, without the question.
  if (refuseToCache()) return;
  ActionModal.alertConfirm(
    t('是否开始缓存？'),
    t('缓存过程会持续一段时间，请耐心等待'),
    { text: t('取消') },
    { text: t('开始'), style: { color: AppTheme.labelTextActionColor }, onPress: () => void cache() },
  );
};

/**
 * Offline, a project shows nothing without its basic data. Check the files, too, because they may have been deleted.
 */
const ifCached = (then: () => void) => async () => {
  // The quick test comes first, and the files are checked only if it passes. The action therefore
  // runs a moment after the press.
  if (isProjectCached() && (await OfflineModeSwitch.hasBasicData())) then();
  else Toast.info(t('您需要先缓存基础数据'));
};

/**
 * Counts unsent forms except failed ones. With five forms, of which two are sent and one has
 * failed, the result is 2.
 */
const countWaiting = async (): Promise<number> =>
  (await TaskManager.formDataTaskQueue()).taskItems.filter(
    (form) => !isSent(form) && !TaskItemStates.isEqual(form.taskItemState, TaskItemStates.syncFailed),
  ).length;

/** The page on which the user prepares a project for a day without a network, and switches to offline mode and back. */
export function OfflineManagePage({ navigation }: { navigation: Navigator & MenuNavigation }) {
  // Counts as 0 until the first load is done, so no badge appears before that.
  const { record: waiting = 0 } = useRecord({
    load: countWaiting,
    query: null,
    reloadOn: [queueTopic('formDataTask')],
  });
  // Read once for each render, to choose the button at the foot.
  const isOffline = worksOffline();
  const openDownloads = () => storage.pushNext(navigation, 'OfflineDownloadPage');
  // The log needs both the basic data and a connection. The mode is asked again on the press,
  // because it may have changed since the page was drawn.
  const openLog = ifCached(() => {
    if (worksOffline()) Toast.info(t('请在网络模式下查看离线跟踪进程'), 2);
    else storage.pushNext(navigation, 'OfflineAsyncPage');
  });
  // The name serves as the id, too, so no two rows should share one.
  const row = (name: string, icon: string, onPress: () => void, extra?: React.ReactNode) => (
    <SettingRow menuItem={{ id: name, name, icon, local: true }} {...{ navigation, onPress, extra }} />
  );
  // Going back online needs no check of the data, while going offline does. The row for the log
  // appears only in editions that have it.
  return (
    <Page navigation={navigation} title={t('离线管理')}>
      <ScrollView bounces={false} contentContainerStyle={styles.content}>
        <Intro
          text={t(
            '离线管理支持您在没有网络状态下完成查阅单据、浏览模型、图纸，编辑业务单据等基本业务操作。为了便于您更好的离线体验，请选择下列必备的数据预先缓存至您的手机上。',
          )}
        />
        {row(t('基础数据缓存'), 'icon_my_offline_manage', askToCache)}
        {row(t('离线数据缓存'), 'icon_setting_offline_list', ifCached(openDownloads))}
        {EditionConfig.hasOfflinePTrace() &&
          row(t('离线进程跟踪'), 'icon_setting_offline_sync', openLog, waiting > 0 && <Badge count={waiting} />)}
      </ScrollView>
      <FootBar
        actions={[
          isOffline
            ? { text: t('恢复网络模式'), tone: 'main', onPress: changeModeAtOnce }
            : { text: t('进入离线模式'), tone: 'main', onPress: ifCached(goOffline) },
        ]}
      />
    </Page>
  );
}

const styles = StyleSheet.create({
  content: { ...inColumn.form, paddingBottom: 24 },
});
