/*
 * Shows one day's log with its basic data, its entries and its summary, and offers the actions
 * that its state and the user's rights allow. The page loads the log itself, while the entries are
 * loaded page by page in a component of their own. Edits are made on other pages: the forms for
 * the basic data and the summary hand the saved log back through a callback, and it is shown until
 * another load replaces the record. Event topics reload both parts when something changes
 * elsewhere.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatDate } from '#/core/date';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { PageName } from '#/core/pages';
import { type Navigator, storage } from '#/core/session';
import { emit } from '#/platform/events';
import { useLatest } from '#/platform/useLatest';
import {
  DetailFrame,
  HistoryEntry,
  InfoHeading,
  InfoRows,
  InspectionInfoRowView,
  perform,
  type RecordAction,
  StateBand,
  useReloadIfOutdated,
} from '#/records';
import { TextAction } from '#/records/TextAction';
import { predicates } from '#/rights/predicates';
import {
  type ConstructionLog,
  deleteConstructionLog,
  getConstructionLogDetailInfo,
  getConstructionLogProblems,
  type LogEntry,
  UPDATE_CONSTRUCTION_LOG_LIST,
} from '#/services/siteRecords/constructionLogs';
import { ListEnd } from '#/widgets/lists/ListEnd';
import { useRecord } from '#/widgets/lists/useRecord';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { isOpen, mayCorrect, mayWrite, stateOf, titleOf, UPDATE_CONSTRUCTION_DETAIL } from './log';
import { startApproval } from './startApproval';

/** A heading with a button to edit the rows below it. */
const Heading = ({ text, label, onEdit }: { text: string; label: string; onEdit?: () => void }) => (
  <View style={styles.heading}>
    <InfoHeading text={text} />
    {onEdit && <TextAction text={t('编辑')} label={label} onPress={onEdit} />}
  </View>
);

/**
 * Gets the log from the page, so it is mounted only once that has loaded, and it can judge from
 * the log whether the entries may be changed.
 */
function Entries({ navigation, log }: { navigation: Navigator; log: ConstructionLog }) {
  const list = useRecords({
    load: (page) => getConstructionLogProblems({ projectId: storage.loadProject(), logId: log.id, page }),
    query: log.id,
    reloadOn: [UPDATE_CONSTRUCTION_DETAIL],
  });
  // `loading` is undefined while nothing is being fetched. The note about an empty list therefore
  // waits for a load that ended without records or an error, and the button for more disappears
  // during a load and after an error, when `ListEnd` offers the retry.
  const { records, loading, error, hasMore } = list;
  // Both the edition and the log must allow it. Otherwise the entries get no press handler at all.
  const canChange = EditionConfig.isConstructProblemEdit() && mayWrite(log);
  // Passing `item` makes the form change this entry. Without it, as in the action that adds an
  // entry, the same form creates one.
  const change = (item: LogEntry) =>
    storage.pushNext(navigation, 'ConstructionLogProblemAddPage', { id: log.id, day: titleOf(log), item });
  return (
    <View role="list" aria-label={t('情况记录')}>
      {records.map((entry) => (
        <HistoryEntry
          key={entry.id}
          step={{
            id: entry.id,
            billType: t('{{name}}专业', { name: entry.specialityName ?? '' }),
            handlerName: entry.creatorName,
            commitTime: entry.createTime,
            description: entry.description,
            files: entry.files as never,
            isSubject: true,
          }}
          onPress={canChange ? () => change(entry) : undefined}
        />
      ))}
      {!records.length && loading === undefined && !error && <NoDataView text={t('还没有记录情况')} />}
      <ListEnd isLoading={loading !== undefined} error={error} onRetry={list.retry} />
      {hasMore && loading === undefined && !error && <TextAction text={t('查看更多')} onPress={list.loadMore} />}
    </View>
  );
}

/**
 * Both variants read the same properties under different headings: `exitProblem` is shown as
 * existing problems in one and as the plan for the next day in the other. The headings also serve
 * as React keys, so they must differ within a variant, and the fields must agree with those of the
 * summary form.
 */
const summaryRows = (log: ConstructionLog) =>
  EditionConfig.isDorvamel()
    ? [
        { leftTitle: t('主要材料设备进出场情况 :'), content: log.materialSituation },
        { leftTitle: t('次日施工计划 :'), content: log.exitProblem },
        { leftTitle: t('变更签证情况 :'), content: log.handleDescription },
        { leftTitle: t('需协调事项及处理情况 :'), content: log.otherDescription },
        { leftTitle: t('备注及提醒事项 :'), content: log.remark },
      ]
    : [
        { leftTitle: t('存在问题 :'), content: log.exitProblem },
        { leftTitle: t('处理问题 :'), content: log.handleDescription },
        { leftTitle: t('其他 :'), content: log.otherDescription },
      ];

/**
 * A missing or empty value is returned as it is, so that no unit stands alone.
 */
const degrees = (value?: string) => value && t('{{value}} 摄氏度', { value });

interface Props {
  navigation: Navigator;
  route: {
    key: string;
    name: string;
    /**
     * Everything but the id is optional. A missing title is made from the loaded log, and a
     * missing `readOnly` counts as false.
     */
    params: { id: Id; title?: string; readOnly?: boolean; state?: ConstructionLog['state'] };
  };
}

/** The log of one day, with its weather, entries and summary. */
export default function ConstructionLogDetailPage({ navigation, route }: Props) {
  const { id, readOnly } = route.params;
  const projectId = storage.loadProject();
  // The id is the query, and the topics cover changes made in the forms, in the list and by an
  // approval.
  const { record, isLoading, error, retry, reload } = useRecord({
    load: () => getConstructionLogDetailInfo({ projectId, logId: id }),
    query: id,
    // Its approval begins and ends on other pages.
    reloadOn: [UPDATE_CONSTRUCTION_LOG_LIST, UPDATE_CONSTRUCTION_DETAIL, 'TASK_APPROVAL_LIST_MAIN'],
  });
  /** The log that the user has just saved replaces the one that was loaded before. */
  const [saved, setSaved] = useState<{ log: ConstructionLog; over?: ConstructionLog }>();
  // The comparison is by identity. If record A was loaded and the user saves A2 over it, A2 is
  // shown. When a reload brings B, `over` is still A, so the saved copy gives way to B.
  const log = saved && saved.over === record ? saved.log : record;
  const title = route.params.title ?? (log ? titleOf(log) : '');
  const state = log && stateOf(log);
  const close = () => storage.goBack(navigation, route.key);
  const changed = () => emit(UPDATE_CONSTRUCTION_LOG_LIST);
  // Hands over the state known to the page that opened this one together with the loaded state,
  // and `changed` as the way to tell the lists.
  useReloadIfOutdated(route.params.state, log?.state, error, changed);
  /** Also reloads the entries, because colleagues write in the same log. */
  const refresh = () => {
    reload();
    emit(UPDATE_CONSTRUCTION_DETAIL);
  };

  const remove = async () => {
    // The page closes only after a successful deletion, but the topic is sent in both cases. This
    // page listens to that topic too, so when it stays open after a refusal it loads the log
    // again.
    if (await perform(() => deleteConstructionLog({ projectId, id }), { failed: t('删除失败') })) close();
    // Also after a refusal, because another user may have deleted the log.
    changed();
  };
  const deletion: RecordAction = {
    text: t('删除'),
    tone: 'danger',
    question: { title: t('请确定是否删除"{{title}}"?', { title }), text: '', confirm: t('是'), cancel: t('否') },
    onPress: () => void remove(),
  };
  const approve = async () => {
    // A falsy result means that this page stays in use, so the log is loaded again to show its
    // current state and actions.
    if (!(await startApproval(navigation, { id, title, page: route.name }))) reload();
  };
  // The three actions have separate conditions. Deleting needs an open log, the right to delete,
  // and a page that was not opened as read-only. Approval depends on the open state and on who
  // created the log. Adding an entry depends on `mayWrite` alone.
  const actions = (item: ConstructionLog): RecordAction[] => [
    ...(!readOnly && isOpen(item) && predicates.isDeleteConstructLog() ? [deletion] : []),
    ...(isOpen(item) && predicates.isCreateTaskConstructLog(item.creatorId)
      ? [{ text: t('发起审批'), tone: 'second' as const, onPress: () => void approve() }]
      : []),
    ...(mayWrite(item)
      ? [
          {
            text: t('+ 情况记录'),
            tone: 'main' as const,
            // The title of the log is passed as `day`, so the form can show which day the entry
            // belongs to.
            onPress: () =>
              storage.pushNext(navigation, 'ConstructionLogProblemAddPage', { id: item.id, day: titleOf(item) }),
          },
        ]
      : []),
  ];
  const loaded = useLatest(record);
  // Runs later, when a form has saved, and by then the log may have been reloaded. Reading
  // `loaded.current` at that moment ties the saved log to the record now on the page. A record
  // remembered from when the form was opened could already be replaced, and the saved log would
  // not be shown.
  const keep = (changed: ConstructionLog) => setSaved({ log: changed, over: loaded.current });
  // Returns the press handler for a page. The form gets `log`, which may be the copy saved last,
  // so a second edit starts from the result of the first.
  const edit = (page: PageName) => () => storage.pushNext(navigation, page, { detail: log, callback: keep });

  return (
    <DetailFrame
      title={title}
      headerColor={state?.colours.text}
      onBack={close}
      error={error}
      onRetry={retry}
      onRefresh={refresh}
      isLoading={isLoading}
      actions={log && actions(log)}
      band={state && <StateBand text={state.text} tint={state.colours.text} />}
      aside={
        log && (
          <>
            <Heading
              text={t('日志总结')}
              label={t('编辑日志总结')}
              onEdit={mayWrite(log) ? edit('ConstructionLogSummaryPage') : undefined}
            />
            {summaryRows(log).map((row) => (
              <InspectionInfoRowView key={row.leftTitle} {...row} />
            ))}
          </>
        )
      }
    >
      {log && (
        <>
          <Heading
            text={t('基本信息')}
            label={t('编辑基本信息')}
            onEdit={mayCorrect(log) ? edit('ConstructionLogAddPage') : undefined}
          />
          <InfoRows
            rows={[
              ...(EditionConfig.isConstructLogAddSegment()
                ? [{ leftTitle: t('标段:'), content: log.segmentInfo?.name }]
                : []),
              { leftTitle: t('记录日期:'), content: formatDate(log.recordDate, 'yyyy年MM月dd日') },
              { leftTitle: t('最高气温:'), content: degrees(log.highestTemperature) },
              { leftTitle: t('最低气温:'), content: degrees(log.lowestTemperature) },
              { leftTitle: t('气候:'), content: log.weather },
            ]}
          />
          <InfoHeading text={t('情况记录')} />
          <Entries navigation={navigation} log={log} />
        </>
      )}
    </DetailFrame>
  );
}

const styles = StyleSheet.create({
  heading: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
