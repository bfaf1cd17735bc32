import { useCallback } from 'react';
import { QC_STATE_STAGED } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { isOfflineModal } from '#/offline/mode';
import {
  getMeasurementInventoryAll,
  type MeasurementInfo,
  searchMeasurementInventoryFuzzyMatchResults,
} from '#/services/measurement';
import { RecordList } from '#/widgets/lists/RecordList';
import type { RecordPage } from '#/widgets/lists/RecordLoader';
import type { RowInfo } from '#/widgets/lists/SectionedList';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { MEASUREMENTS_CHANGED } from '../bill/changes';
import { billsHere, staysHere } from '../bill/onDevice';
import { dayOf } from '../bill/texts';
import { MeasurementListItem } from './MeasurementListItem';

interface Props {
  /** Empty for all; "history" lists what was measured in the same place. */
  qcState?: string;
  filter?: { id: Id };
  /** Shows what a search finds, in place of a state. */
  keywords?: string;
  readonly?: boolean;
  /** The user sees this list; the others wait with reloading. */
  active?: boolean;
  /** Runs whenever the list begins anew. */
  onReload?: () => void;
}

const PAGE = 10;

/** What was measured without a network comes first, and is all that there is while there is none. */
async function withBillsHere(load: () => Promise<RecordPage<MeasurementInfo> | undefined>) {
  const here = (await billsHere.all()).map(({ inspectionInfo }) => inspectionInfo);
  if (!here.length) return load();
  const { content, ...page } = (await load().catch((error) => {
    if (!staysHere(error)) throw error;
    return undefined;
  })) ?? { last: true };
  const others = (content ?? []).filter(({ id }) => !here.some((bill) => sameId(bill.id, id)));
  return { ...page, content: [...here, ...others] };
}

/** The current project's measurements by the day of their last change. */
export function MeasurementListView({ qcState, filter, keywords, readonly = false, active, onReload }: Props) {
  const list = useRecords({
    load: async (page) => {
      const project = storage.loadProject();
      if (keywords !== undefined) {
        return (await searchMeasurementInventoryFuzzyMatchResults(project, keywords, page, PAGE))?.data;
      }
      const load = async () =>
        (await getMeasurementInventoryAll(project, qcState, page, PAGE, filter && { ...filter }))?.data;
      const isWanted = !page && !filter && (!qcState || qcState === QC_STATE_STAGED);
      // In offline mode there may be none that were downloaded before.
      const loadOrNone = async () => (await load()) ?? (isOfflineModal() ? { content: [], last: true } : undefined);
      return isWanted ? withBillsHere(loadOrNone) : loadOrNone();
    },
    query: { qcState, filter, keywords },
    reloadOn: [MEASUREMENTS_CHANGED],
    active,
    onReload,
  });
  const renderRow = useCallback(
    ({ item }: RowInfo<MeasurementInfo>) => <MeasurementListItem bill={item} readonly={readonly} />,
    [readonly],
  );
  const emptyText = () => {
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
