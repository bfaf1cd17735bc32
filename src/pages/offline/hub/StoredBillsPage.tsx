/*
 * Shows the downloads of one bill kind as cards and deletes them after the user confirms. The kind
 * settings supply the page title, the wording of the question and the type under which jobs are
 * looked up, and the exported pages at the end each fix one kind. Rows come from jobsOf and are
 * requested again through the queue topic of 'billDataTask'. Deleting collects the current
 * downloads and the forms still waiting to be sent, hands both to clearBills, and reports the
 * result in a toast.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { logError } from '#/core/log';
import type { Navigator } from '#/core/session';
import { color, font, inColumn, radius, space } from '#/core/tokens';
import {
  type BillJob,
  clearBills,
  currentDownloads,
  dataTypes,
  isDone,
  isJobActive,
  jobsOf,
  waitingForms,
} from '#/offline/bills';
import { queueTopic, TaskItemStates } from '#/offline/projectQueues';
import { AppText } from '#/widgets/AppText';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { BarItems } from '#/widgets/header/BarItems';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { type KindSettings, kindSettings, storedStateText } from './kinds';

interface Props {
  navigation: Navigator;
  route: { params?: { title?: string } };
}

/**
 * Missing or empty texts render nothing, so a job without such a condition leaves no bare title.
 * Each text is also the React key, so the texts of one row have to differ.
 */
function Chips({ title, texts = [] }: { title: string; texts?: readonly string[] }) {
  if (!texts.length) return null;
  return (
    <View style={styles.chips}>
      <AppText style={styles.note}>{`${title} : `}</AppText>
      {texts.map((text) => (
        <AppText key={text} style={styles.chip}>
          {text}
        </AppText>
      ))}
    </View>
  );
}

const { isEqual, failed } = TaskItemStates;

/** Failed downloads need the user. All others continue on their own. */
const hasFailed = ({ taskItemState }: BillJob): boolean => isEqual(taskItemState, failed);

/** A download, with its conditions, time and progress. */
function JobCard({ job }: { job: BillJob }) {
  // The right side shows the total once a job is done, otherwise the state with its counts: 40 of
  // 120 reads "缓存中 40/120", or "缓存失败 40/120" after a failure. An error message appears when the
  // job is neither done nor active. The two time labels differ in the width of their colon, which
  // makes them separate translation keys.
  const { timeText, downloadTime, progress, total, errorMsg, qcState, typeText, sourceText } = job;
  return (
    <View style={styles.card}>
      <View style={styles.top}>
        <View style={styles.texts}>
          {!!timeText && <AppText style={styles.title}>{timeText}</AppText>}
          <AppText style={styles.note}>
            {timeText
              ? t('缓存时间:{{time}}', { time: downloadTime })
              : t('缓存时间：{{time}}', { time: downloadTime })}
          </AppText>
        </View>
        <AppText style={styles.title}>
          {isDone(job)
            ? t('{{count}}条', { count: total })
            : `${t(hasFailed(job) ? '缓存失败' : '缓存中')} ${progress}/${total}`}
        </AppText>
      </View>
      {!isDone(job) && !isJobActive(job) && !!errorMsg && <AppText style={styles.problem}>{errorMsg}</AppText>}
      <Chips title={t('单据类型')} texts={typeText?.map((text) => t(text))} />
      <Chips title={t('单据状态')} texts={qcState?.map((state) => t(storedStateText(state, job.type)))} />
      <Chips title={t('单据来源')} texts={sourceText?.map((text) => t(text))} />
    </View>
  );
}

/** The downloaded bills of a kind, with a button to delete them. */
function StoredBillsPage({ kind, navigation, route }: Props & { kind: KindSettings }) {
  // A mutable object kept in state lasts across renders, and changing it takes effect at once
  // without drawing the page again. A plain state value would still be old for a second press in
  // the same render.
  const [guard] = useState({ isClearing: false });
  const list = useRecords({
    // Copy the jobs, because the queue keeps changing them.
    load: async () => (await jobsOf(kind.type)).map((job) => ({ ...job })),
    query: kind.type,
    reloadOn: [queueTopic('billDataTask')],
  });
  // The flag is set before the first await, so a second confirmation during a running deletion
  // returns at once.
  const clear = async () => {
    if (guard.isClearing) return;
    guard.isClearing = true;
    try {
      const bills = currentDownloads();
      const forms = await waitingForms(dataTypes[kind.type]);
      // The callback answers whether an id belongs to a waiting form. It needs the forms
      // beforehand, which is why they are awaited first.
      await clearBills(kind.type, (id) => forms.some(({ formId }) => sameId(formId, id)), bills);
      // Forms with an empty formId are not counted: for the ids 7, undefined and 9 the toast
      // reports 2.
      const kept = forms.filter(({ formId }) => formId).length;
      // Tell the user that unsent forms were kept, because the list no longer shows them.
      if (kept) Toast.info(t('{{count}}条待同步单据已保留', { count: kept }), 3);
      else Toast.success(t('删除成功'));
    } catch (error) {
      logError('stored bills', error);
      Toast.fail((error instanceof Error && error.message) || t('删除失败'));
    } finally {
      // Runs after success and failure alike. Without it, one failed deletion would block further
      // attempts until the page is opened again.
      guard.isClearing = false;
    }
  };
  const ask = () =>
    ActionModal.alertConfirm(t(kind.clearQuestion), null, undefined, {
      text: t('删除'),
      // The promise can be dropped here because clear catches its own errors and shows them.
      onPress: () => void clear(),
    });
  return (
    <Page
      navigation={navigation}
      column="reading"
      title={route.params?.title ?? t(kind.storedTitle ?? kind.title)}
      right={<BarItems.RightBarItem text={t('删除')} onPress={ask} />}
    >
      <RecordList
        list={list}
        renderRow={({ item }) => <JobCard job={item} />}
        empty={<NoDataView type={NoDataView.TYPE_NO_DATA_CACHE} />}
        contentStyle={inColumn.reading}
      />
    </Page>
  );
}

export const QualityRecordPage = (props: Props) => <StoredBillsPage {...props} kind={kindSettings.quality} />;
export const SecurityRecordPage = (props: Props) => <StoredBillsPage {...props} kind={kindSettings.security} />;
export const MeasurementConditionRecordPage = (props: Props) => (
  <StoredBillsPage {...props} kind={kindSettings.measurement} />
);
export const InspectionFormsConditionRecordPage = (props: Props) => (
  <StoredBillsPage {...props} kind={kindSettings.inspectionForms} />
);

const styles = StyleSheet.create({
  card: {
    gap: 8,
    margin: space.card,
    marginBottom: 0,
    padding: space.card,
    borderRadius: radius.card,
    backgroundColor: color.white,
  },
  top: { flexDirection: 'row', alignItems: 'center', gap: space.target },
  texts: { flex: 1, gap: 4 },
  title: { color: color.text, fontSize: font.value, fontWeight: 'bold' },
  note: { color: color.textSecond, fontSize: font.body },
  problem: { color: color.errorText, fontSize: font.body },
  chips: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  chip: {
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 4,
    backgroundColor: color.page,
    color: color.textSecond,
    fontSize: font.body,
  },
});
