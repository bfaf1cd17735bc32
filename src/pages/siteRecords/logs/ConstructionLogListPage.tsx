/*
 * Lists the project's logs as cards and lets the user narrow them to a time range. The range lives
 * in this page: the filter page sets it through a callback, the query is derived from it, and
 * deleting its tag removes it.
 */
import { useState } from 'react';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { predicates } from '#/rights/predicates';
import {
  type ConstructionLog,
  getConstructionLogList,
  UPDATE_CONSTRUCTION_LOG_LIST,
} from '#/services/siteRecords/constructionLogs';
import { BarItems } from '#/widgets/header/BarItems';
import { DeletableTagsView } from '#/widgets/tags/DeletableTagsView';
import { ListingPage, listing } from '../base/listing';
import { ConstructionLogCard } from './ConstructionLogCard';
import type { TimeRange } from './timeRange';

const logs = listing<ConstructionLog>({
  // `values` carries the start and end time from the page's query.
  load: (page, values) => getConstructionLogList({ projectId: storage.loadProject(), page, size: 20, ...values }),
  Card: ConstructionLogCard,
  reloadOn: [UPDATE_CONSTRUCTION_LOG_LIST, 'TASK_APPROVAL_LIST_MAIN'],
  add: { page: 'ConstructionLogAddPage', isAllowed: predicates.isCreateConstructLog },
});

/** The project's logs, the newest day first. */
export default function ConstructionLogListPage({ navigation }: { navigation: Navigator }) {
  // Undefined means that no range is set. Empty start or end times are also turned into undefined
  // before they reach the query.
  const [range, setRange] = useState<TimeRange>();
  // The earlier filters go along, so the filter page opens with what was chosen before. The setter
  // itself is the callback and receives the finished range.
  const filter = () =>
    storage.pushNext(navigation, 'ConstructionLogListFilterTimePage', { filters: range?.filters, callback: setRange });
  return (
    <ListingPage
      navigation={navigation}
      title={t('施工日志')}
      right={<BarItems.RightBarItem text={t('筛选')} onPress={filter} />}
      records={logs}
      query={{ startTime: range?.startTime || undefined, endTime: range?.endTime || undefined }}
    >
      {!!range?.text && (
        <DeletableTagsView dataList={[range.text]} getText={String} onDelete={() => setRange(undefined)} />
      )}
    </ListingPage>
  );
}
