/*
 * Lists the transfers of the user in two sections and offers actions on single transfers and on
 * whole sections. The records come from useTransfers as copies of the queue's items, and a press
 * calls the queue through fileTask() without touching those copies. The list changes when the
 * queue reports an update and the hook loads again. Without any items, a single view for loading,
 * failure or emptiness takes the place of the list.
 */
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import { type FileTaskItem, fileTask, isFinished, isRunning, isWaiting } from '#/offline/documentTransfers';
import { DocEntry } from '#/preview';
import { AppText } from '#/widgets/AppText';
import { StatusActionButton } from '#/widgets/buttons/StatusActionButton';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { PageHeader } from '#/widgets/header/PageHeader';
import { FailedView } from '#/widgets/lists/FailedView';
import { SectionedList, type SectionInfo } from '#/widgets/lists/SectionedList';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { TransferRow } from './TransferRow';
import { TransferSummary } from './TransferSummary';
import { useTransfers } from './useTransfers';

interface Props {
  navigation: Navigator;
  route: { params?: { title?: string } };
}

/**
 * These keys tie the sections to their titles: renderTitle compares the key with done to choose
 * between the two kinds of section.
 */
const running = 'running';
const done = 'done';
/** The colour of the button that stops all transfers. It differs from the one that starts them. */
const stopColour = '#C2410C';

/**
 * Clears one section after the user has confirmed. isDone selects both the question and the tasks
 * that the queue removes, so the two can't disagree. The success message waits for clearAll and
 * doesn't appear if that fails.
 */
const clear = (isDone: boolean) => {
  const question = isDone ? t('确认要清空已完成的任务？') : t('确认要清空进行中的任务？');
  const onPress = async () => {
    await fileTask().clearAll(isDone);
    Toast.success(t('清空成功'), 1.5);
  };
  ActionModal.alertConfirm(question, undefined, undefined, { text: t('确认清空'), onPress: () => void onPress() });
};

/**
 * The title counts all items of the section, but the second button depends on isBusy. With one
 * running transfer it offers to pause all. With two failed ones, or with one that waits only for
 * Wi-Fi, it offers to start all. Finished transfers have nothing to pause or start, so their
 * section has only the button for clearing.
 */
function SectionTitle({ isDone, items }: { isDone: boolean; items: readonly FileTaskItem[] }) {
  const title = isDone ? t('已完成') : t('进行中');
  // Transfers that only wait for Wi-Fi don't count, so that the user can start them now.
  const isBusy = items.some((item) => isRunning(item) || (isWaiting(item) && !item.wifiOnly));
  return (
    <View style={styles.title}>
      <AppText role="heading" aria-level={2} style={styles.name}>{`${title}  (${items.length})`}</AppText>
      <StatusActionButton text={t('全部清空')} color={AppTheme.primaryColor} noShadow onClick={() => clear(isDone)} />
      {!isDone && (
        <StatusActionButton
          text={isBusy ? t('全部暂停') : t('全部开始')}
          color={isBusy ? stopColour : AppTheme.primaryColor}
          noShadow
          onClick={() => void (isBusy ? fileTask().stopTask() : fileTask().runTaskAll())}
        />
      )}
    </View>
  );
}

/**
 * Rows are identified by randomKey, which useTransfers uses for its records too.
 */
const keyOf = ({ randomKey }: FileTaskItem) => randomKey;

/** Uploads and downloads of documents, first the running ones, then the finished ones. */
export default function DocListViewTrans({ navigation, route: { params = {} } }: Props) {
  const { records: items, loading, error, retry } = useTransfers();
  // Both filters rest on isFinished, so each item lands in exactly one section, and failed
  // transfers stay with the unfinished ones. Empty sections are dropped together with their
  // titles: three finished items and no others give a single section with the key done.
  const sections = useMemo(() => {
    const isLeft = (item: FileTaskItem) => !isFinished(item);
    return [
      { key: running, data: items.filter(isLeft) },
      { key: done, data: items.filter(isFinished) },
    ].filter(({ data }) => data.length);
  }, [items]);

  // Opens the preview for the document of a transfer. The row offers this only if the item has a
  // fileId, since there is no document to open without one.
  const open = ({ projectId, containerId, fileId, name, size, versionIndex, baseUrl, moduleCode }: FileTaskItem) => {
    const file = { containerId, fileId, name, size, versionIndex, baseUrl, moduleCode };
    // Documents of the enterprise have no project.
    const options = { ...file, projectId: projectId ?? undefined };
    DocEntry.docFilePreview(navigation, options, undefined, '', { name });
  };
  const renderTitle = ({ section }: SectionInfo<FileTaskItem>) => (
    <SectionTitle isDone={section.key === done} items={section.data} />
  );

  // This view is used only while items is empty. Loading is checked before the error, so a retry
  // shows the loading view and not the old failure. If items are present, the list stays visible
  // during a reload.
  let instead = <NoDataView />;
  if (loading !== undefined) instead = <LoadingView />;
  else if (error) instead = <FailedView error={error} onRetry={retry} />;
  return (
    <View style={styles.page}>
      <PageHeader title={params.title ?? t('传输列表')} onBack={() => storage.goBack(navigation)} />
      {items.length ? (
        <SectionedList
          sections={sections}
          rowKey={keyOf}
          renderTitle={renderTitle}
          header={<TransferSummary items={items} />}
          renderRow={({ item }) => (
            <TransferRow
              item={item}
              onPress={item.fileId ? () => open(item) : undefined}
              onChangeState={() => void fileTask().changeState(item)}
            />
          )}
        />
      ) : (
        instead
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  title: {
    minHeight: 52,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 10,
    paddingVertical: 6,
  },
  name: { flexGrow: 1, fontSize: font.body, color: color.text },
});
