/*
 * Lists the bills behind the dots of one model element as cards. The three exported pages share
 * one component and differ only in the function that picks a kind for a dot, which decides both
 * how its bill is loaded and which view draws it. The dots come first from the route and later
 * from the DOTS_CHANGED event. They are loaded in parallel and become rows, and each row finds its
 * view by name when it is drawn.
 */
import { useEffect, useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { formatUnixtimestamp, toQcStateShow } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { findViewByKey } from '#/core/lookup';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { on } from '#/platform/events';
import type { BillDetail, BillInfo, BillTypeCode } from '#/services/bills';
import { getFacilityDetail } from '#/services/materials';
import { equipmentDetail } from '#/services/materials/entryRecords';
import { getQualityInspectionDetail } from '#/services/quality';
import { getSafetyInspectionDetail } from '#/services/safety';
import { PageHeader } from '#/widgets/header/PageHeader';
import { RecordList } from '#/widgets/lists/RecordList';
import type { ListRow } from '#/widgets/lists/sections';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { DOTS_CHANGED } from '../element/dots';
import type { Dot } from '../element/kinds';

interface PageProps {
  navigation: Navigator;
  route: { params?: { historyList?: Dot[]; elementId?: Id } };
}

/** How records of one kind are loaded and shown. */
interface Kind {
  /**
   * May resolve to undefined or to a detail without inspectionInfo. Such a dot gets no row and
   * does not count as a failure.
   */
  load: (projectId: Id, id: Id, type?: BillTypeCode) => Promise<Pick<BillDetail, 'inspectionInfo'> | undefined>;
  /** Name of the view that draws a bill. */
  cell: string;
}

/**
 * The row carries the name of its view, because one list can mix rows of different kinds.
 */
type Row = ListRow<BillInfo> & Pick<Kind, 'cell'>;

/**
 * The index is the position among the dots, so it can have gaps when some bills are left out. The
 * key includes the cell, since records of two kinds could share an id. The bill is copied into a
 * new object, so the loaded one stays unchanged.
 */
const rowOf = ({ inspectionInfo: bill }: Pick<BillDetail, 'inspectionInfo'>, index: number, cell: string): Row => ({
  key: `${cell} ${bill.id}`,
  cell,
  value: Object.assign({}, bill, {
    index,
    showTime: formatUnixtimestamp(bill.updateTime),
    qcStateShow: toQcStateShow(bill.qcState),
  }),
});

/** Loads the bills in order and leaves out those that fail. Throws only if all of them fail. */
const loadRows = async (kindOf: (dot: Dot) => Kind, entries: readonly Dot[]): Promise<Row[]> => {
  const failures: unknown[] = [];
  // Promise.all keeps the order of the dots, whichever request ends first. Each dot yields an
  // array of one row or none, and flat() joins them at the end.
  const rows = await Promise.all(
    entries.map(async (dot, index) => {
      const { inspectionId = '', inspectionType } = dot;
      const { load, cell } = kindOf(dot);
      // The error is caught for each dot, because a single rejection would otherwise reject the
      // whole Promise.all and lose the other rows.
      try {
        const detail = await load(storage.loadProject(), inspectionId, inspectionType);
        return detail?.inspectionInfo ? [rowOf(detail, index, cell)] : [];
      } catch (error) {
        logError('bill of an element', error);
        failures.push(error);
        return [];
      }
    }),
  );
  // Of three dots, two failures still give one row, while three failures throw the first one
  // recorded. The length is tested first because without dots 0 === 0 would hold and undefined
  // would be thrown.
  if (entries.length && failures.length === entries.length) throw failures[0];
  return rows.flat();
};

/** The bills on one element of a model. The list is updated when the page of the model reloads its records. */
function HistoryPage({ navigation, route: { params = {} }, kindOf }: PageProps & { kindOf: (dot: Dot) => Kind }) {
  const { elementId } = params;
  // The route gives only the initial dots. Later changes arrive through the event below.
  const [entries, setEntries] = useState(params.historyList ?? []);
  // React calls what on returns as the cleanup when the element changes or the page closes. An
  // element that is absent from the new map gets an empty list.
  useEffect(() => on(DOTS_CHANGED, ({ historyMap }) => setEntries(historyMap[String(elementId)] ?? [])), [elementId]);
  const list = useRecords({
    load: () => loadRows(kindOf, entries),
    query: null,
    marker: entries,
    keyOf: ({ key }) => key,
  });
  return (
    <View style={styles.page}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <PageHeader title={t('单据列表')} onBack={() => storage.goBack(navigation)} />
      <RecordList
        list={list}
        renderRow={({ item, index }) => {
          // A row whose view is not registered draws nothing.
          const Cell = findViewByKey(item.cell);
          return Cell && <Cell item={item} index={index} />;
        }}
        empty={<NoDataView type={NoDataView.TYPE_NO_HISTORY_CHECKLIST} />}
        cardWidth={360}
        contentStyle={styles.cards}
      />
    </View>
  );
}

const qualityBill: Kind = { load: getQualityInspectionDetail, cell: 'QualityOfflineListItem' };

const safetyBill: Kind = {
  // The safety service wraps the detail in data, so it is unwrapped here to match the other kinds.
  load: async (...bill) => (await getSafetyInspectionDetail(...bill))?.data,
  cell: 'SafetyOfflineListItem',
};

/** Records of installed materials are not bills, but are listed like them. */
const asBill = (record: object) => ({ inspectionInfo: record as BillInfo });

/**
 * An undefined record still gives no row, because loadRows tests inspectionInfo.
 */
const entryRecord: Kind = {
  load: async (projectId, id) => asBill(await equipmentDetail(projectId, id)),
  cell: 'EquipmentRecordCell',
};

const delivery: Kind = {
  load: async (projectId, id) => asBill((await getFacilityDetail(projectId, id)).acceptanceInfo),
  cell: 'DeliveryCard',
};

export const ModelElementHistoryList = (props: PageProps) => <HistoryPage {...props} kindOf={() => qualityBill} />;

export const SafetyModelElementHistoryList = (props: PageProps) => <HistoryPage {...props} kindOf={() => safetyBill} />;

/**
 * The kind is chosen for each dot, so deliveries and entry records can stand in the same list.
 */
export const EquipmentModelElementHistoryList = (props: PageProps) => (
  <HistoryPage {...props} kindOf={({ isDelivery }) => (isDelivery ? delivery : entryRecord)} />
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  cards: { paddingTop: 10 },
});
