/*
 * Loads entry records page by page, either those in one state or those found by a search, and
 * shows them as cards under the day of their last change. A change of the state or the keywords
 * changes the query, and the event for changed records makes the list reload.
 */
import { StyleSheet } from 'react-native';
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { ENTRY_RECORDS_CHANGED, equipmentList, searchEquipmentData } from '#/services/materials/entryRecords';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { EquipmentRecordCell } from './EquipmentRecordCell';
import type { EntryRecord } from './record';

const SIZE = 20;

interface Props {
  /** One of `EQUIPMENT_CLASSIFY_STATES`. */
  qcState?: string;
  /** Shows the results of a search instead of the records in one state. */
  keywords?: string;
  onReload?: () => void;
}

/**
 * The title of a group. Records of one day need to be next to each other, which is why the list in
 * one state is requested by updateTime in descending order.
 */
const dayOf = ({ updateTime }: EntryRecord) => formatDate(updateTime, 'yyyy-MM-dd');

/** Entry records grouped by day, last changed first. */
export function EquipmentRecordList({ qcState = '', keywords, onReload }: Props) {
  const list = useRecords({
    load: (page) => {
      const projectId = storage.loadProject();
      // Empty keywords count as no search. A search ignores qcState and passes no order.
      return keywords
        ? searchEquipmentData(projectId, keywords, page, SIZE)
        : equipmentList(projectId, qcState, page, SIZE, 'updateTime,desc');
    },
    query: { qcState, keywords },
    reloadOn: [ENTRY_RECORDS_CHANGED],
    onReload,
  });
  return (
    <RecordList
      list={list}
      cardWidth={380}
      titleOf={dayOf}
      renderRow={({ item }) => <EquipmentRecordCell item={{ key: String(item.id), value: item }} keywords={keywords} />}
      empty={keywords ? <NoDataView text={t('很抱歉，没有找到相关的内容')} /> : undefined}
      contentStyle={styles.list}
    />
  );
}

const styles = StyleSheet.create({ list: { paddingTop: 10 } });
