import { useCallback } from 'react';
import { QC_STATE_FILTER } from '#/core/constants';
import { t } from '#/core/i18n';
import { offlineText } from '#/records/lists/offlineText';
import type { BillInfo } from '#/services/bills';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import { worksOffline } from '#/transport/network/connection';
import { RecordList } from '#/widgets/lists/RecordList';
import type { RowInfo } from '#/widgets/lists/SectionedList';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { type BillFeature, type BillQuery, dayOfBill, loadBills, searchBills } from '..';
import { BillListItem } from './BillListItem';

interface Props extends BillQuery {
  feature: BillFeature;
  /** Shows the results of a search instead of the bills in a state. */
  keywords?: string;
  /** Called whenever the list loads from its beginning. */
  onReload?: () => void;
}

/** The bills of the current project, grouped by the day of their last change. */
export function BillListView({ feature, keywords, onReload, ...query }: Props) {
  const isOffline = worksOffline();
  const list = useRecords({
    load: async (page) => {
      const load = () =>
        keywords === undefined ? loadBills(feature, page, query) : searchBills(feature, page, keywords);
      // Offline, the list contains the downloaded bills, if there are any.
      return isOffline ? ((await load()) ?? []) : load();
    },
    query: keywords ?? query,
    reloadOn: [RECORDS_CHANGED],
    onReload,
  });
  const isNarrowed = query.qcState === QC_STATE_FILTER && !!query.filter;
  const onlineText = keywords
    ? t('很抱歉，没有找到相关的内容')
    : isNarrowed
      ? t('您选择的条件范围内无数据')
      : undefined;
  const emptyText = onlineText ?? (isOffline ? offlineText() : undefined);
  const renderRow = useCallback(
    ({ item }: RowInfo<BillInfo>) => <BillListItem feature={feature} item={{ key: String(item.id), value: item }} />,
    [feature],
  );
  return (
    <RecordList
      list={list}
      titleOf={dayOfBill}
      cardWidth={380}
      renderRow={renderRow}
      empty={<NoDataView text={emptyText} />}
    />
  );
}
