import { useCallback } from 'react';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import {
  getMeasurementInventoryAll,
  type MeasurementInfo,
  searchMeasurementInventoryFuzzyMatchResults,
} from '#/services/measurement';
import { worksOffline } from '#/transport/network/connection';
import { RecordList } from '#/widgets/lists/RecordList';
import type { RowInfo } from '#/widgets/lists/SectionedList';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { dayOf } from '../bill/texts';
import { MeasurementListItem } from './MeasurementListItem';

interface Props {
  /** Empty for all bills. "history" lists earlier measurements of the same place. */
  qcState?: string;
  filter?: { id: Id };
  /** Shows the results of a search instead of the bills in one state. */
  keywords?: string;
  readonly?: boolean;
  /** Called whenever the list is loaded from the beginning. */
  onReload?: () => void;
}

const PAGE = 10;

/** The measurements of the current project, grouped by the day of their last change. */
export function MeasurementListView({ qcState, filter, keywords, readonly = false, onReload }: Props) {
  const list = useRecords({
    load: async (page) => {
      const project = storage.loadProject();
      if (keywords !== undefined) {
        return (await searchMeasurementInventoryFuzzyMatchResults(project, keywords, page, PAGE))?.data;
      }
      const found = await getMeasurementInventoryAll(project, qcState, page, PAGE, filter && { ...filter });
      // In offline mode, the device may have no bills.
      return found?.data ?? (worksOffline() ? { content: [], last: true } : undefined);
    },
    query: { qcState, filter, keywords },
    reloadOn: [RECORDS_CHANGED],
    onReload,
  });
  const renderRow = useCallback(
    ({ item }: RowInfo<MeasurementInfo>) => <MeasurementListItem bill={item} readonly={readonly} />,
    [readonly],
  );
  const emptyText = () => {
    if (filter && worksOffline()) return t('单据未缓存');
    if (keywords) return t('很抱歉，没有找到相关的内容');
    return readonly || storage.isSGDW() ? t('暂无数据') : t('暂无数据，点击“+”按钮新建');
  };
  return (
    <RecordList
      list={list}
      titleOf={dayOf}
      cardWidth={380}
      renderRow={renderRow}
      empty={<NoDataView text={emptyText()} />}
    />
  );
}
