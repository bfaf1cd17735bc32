/*
 * Shows the queue of forms written offline in three tabs: waiting, sent and failed. Each tab
 * carries its own filter, label, colour and, where sending makes sense, a button for all its
 * forms. A list reads the queue anew when the queue announces a change, so sending and clearing
 * need not update the page themselves. Failed forms can be opened again from their row, and the
 * header offers to remove the sent ones.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { formatUnixtimestamp } from '#/core/constants';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { Navigator } from '#/core/session';
import { color, font, inColumn, size, space, stateTag } from '#/core/tokens';
import {
  type FormTask,
  isSent,
  queueTopic,
  type TaskItemState,
  TaskItemStates,
  TaskManager,
} from '#/offline/projectQueues';
import { reopenForm } from '#/offline/waitingForms';
import { sendForms } from '#/offline/waitingForms/sendForms';
import { FootBar } from '#/records';
import { AppText } from '#/widgets/AppText';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { BarItems } from '#/widgets/header/BarItems';
import { loadIcon } from '#/widgets/icons/icons';
import { RecordList } from '#/widgets/lists/RecordList';
import { type StateTab, StateTabs } from '#/widgets/lists/StateTabs';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';

const { isEqual, formPending, synchronized, syncFailed } = TaskItemStates;

interface LogTab extends StateTab {
  /**
   * Decides whether a form belongs in the tab.
   */
  shows: (form: FormTask) => boolean;
  /**
   * Shown at the end of each row, in the colour of tint.
   */
  word: string;
  tint: string;
  empty: string;
  /** The button that sends all forms of the tab. */
  send?: { text: string; state: TaskItemState };
}

/**
 * These two tests also define the waiting tab, which takes what neither of them accepts.
 */
const isDone = ({ taskItemState }: FormTask) => isEqual(taskItemState, synchronized);
const hasFailed = ({ taskItemState }: FormTask) => isEqual(taskItemState, syncFailed);

/**
 * A function rather than a constant, so that the texts are translated when the page is drawn and
 * not when the module is loaded.
 */
const makeTabs = (): LogTab[] => [
  {
    title: t('待处理'),
    state: 'waiting',
    // Defined by exclusion, so a form in any other state still appears in a tab instead of
    // vanishing from the log.
    shows: (form) => !isDone(form) && !hasFailed(form),
    word: t('待同步'),
    tint: stateTag.waiting.text,
    empty: t('暂无待处理任务'),
    send: { text: t('全部同步'), state: formPending },
  },
  {
    title: t('已成功'),
    state: 'done',
    shows: isDone,
    word: t('已同步'),
    tint: stateTag.draft.text,
    empty: t('暂无已成功任务'),
  },
  {
    title: t('已失败'),
    state: 'failed',
    shows: hasFailed,
    word: t('同步失败'),
    tint: stateTag.act.text,
    empty: t('暂无已失败任务'),
    send: { text: t('全部重试'), state: syncFailed },
  },
];

/**
 * One form of the log. The word and colour come from the tab, the rest from the form, and an error
 * message is shown whenever the form has one.
 */
function LogRow({ form, tab }: { form: FormTask; tab: LogTab }) {
  const { title, taskName, content, mtime, errorMsg, page } = form;
  // The user can open a refused form again and correct it.
  const canReopen = hasFailed(form) && !!page;
  return (
    <Pressable
      role={canReopen ? 'button' : undefined}
      disabled={!canReopen}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
      onPress={() => reopenForm(form)}
    >
      <Image source={loadIcon('icon_setting_offline_list')} style={styles.icon} />
      <View style={styles.texts}>
        <AppText style={styles.title}>{title || taskName}</AppText>
        {!!content && (
          <AppText style={styles.note} numberOfLines={2}>
            {content}
          </AppText>
        )}
        <AppText style={styles.note}>{formatUnixtimestamp(mtime)}</AppText>
        {!!errorMsg && <AppText style={[styles.note, { color: color.errorText }]}>{errorMsg}</AppText>}
      </View>
      <AppText style={[styles.state, { color: tab.tint }]}>{tab.word}</AppText>
    </Pressable>
  );
}

function LogList({ tab }: { tab: LogTab }) {
  // Since filter() returns a new array, sort() does not reorder the queue itself. The newest forms
  // come first.
  const list = useRecords({
    // Copy the items, because the queue keeps changing them.
    load: async () =>
      (await TaskManager.formDataTaskQueue()).taskItems
        .filter(tab.shows)
        .sort((a, b) => b.mtime - a.mtime)
        .map((form) => ({ ...form })),
    query: tab.state,
    reloadOn: [queueTopic('formDataTask')],
  });
  // The tab of sent forms has no send, so it gets no button.
  const { send } = tab;
  // Nothing is shown here when sending fails as a whole. The error goes to the log, and the state
  // of single forms shows in the tabs.
  const sendAll = () => {
    if (send) sendForms(send.state).catch((error) => logError('forms of the log', error));
  };
  // The button appears only once the list has records, so an empty tab cannot start sending.
  return (
    <View style={styles.page}>
      <RecordList
        list={list}
        renderRow={({ item }) => <LogRow form={item} tab={tab} />}
        empty={<NoDataView type={NoDataView.TYPE_NO_DATA_ASYNC_ALL} text={tab.empty} />}
        contentStyle={inColumn.reading}
      />
      <FootBar actions={send && list.records.length ? [{ text: send.text, tone: 'main', onPress: sendAll }] : []} />
    </View>
  );
}

/** Deletes only the entries of sent forms. The others must still be sent. */
const clear = async (): Promise<void> => {
  // The loading message has a limit of 30, so both outcomes below must replace it earlier.
  Toast.loading(t('日志清除中'), 30);
  try {
    const queue = await TaskManager.formDataTaskQueue();
    // Must finish before the rest is counted, because taskItems is read from the same queue
    // afterwards.
    await queue.clearTask(synchronized);
    // Some sent forms stay, too, because unsent ones depend on them.
    const left = queue.taskItems.filter((form) => !isSent(form)).length;
    // The loading message goes first, then the result follows. If two unsent forms remain, the
    // message says 2, even if a sent one was kept beside them.
    Toast.hide();
    if (left) Toast.info(t('日志清除成功，{{count}}条未同步单据已保留', { count: left }), 3);
    else Toast.success(t('日志清除成功'), 1);
  } catch (error) {
    logError('the log of sent forms', error);
    Toast.fail(t('删除失败'));
  }
};

/**
 * Nothing is deleted until the user confirms. Errors need no handler here, because clear() catches
 * them itself.
 */
const askToClear = () =>
  ActionModal.alertConfirm(
    t('此操作将清空所有日志信息，确定删除吗？'),
    null,
    { text: t('取消') },
    { text: t('删除'), onPress: () => void clear() },
  );

/** The state of the forms that were written offline. */
export function OfflineAsyncPage({ navigation }: { navigation: Navigator }) {
  // The tabs are built on each render, and each gets a list of its own with the tab's state as its
  // query.
  return (
    <Page
      navigation={navigation}
      column="reading"
      title={t('离线进程跟踪')}
      right={<BarItems.RightBarItem text={t('清除日志')} onPress={askToClear} />}
    >
      <StateTabs tabs={makeTabs()} renderList={(tab) => <LogList tab={tab} />} />
    </Page>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  pressed: { opacity: 0.5 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.target,
    paddingHorizontal: space.row,
    paddingVertical: space.target,
    backgroundColor: color.white,
    borderBottomWidth: 1,
    borderColor: color.line,
  },
  icon: { width: size.icon, height: size.icon },
  texts: { flex: 1, gap: 2 },
  title: { color: color.text, fontSize: font.value },
  note: { color: color.textSecond, fontSize: font.body },
  state: { fontSize: font.body },
});
