import { formatUnixtimestamp, QC_STATE_REVIEWED, TYPE_CODE_QUALITY_PRACTICE, toQcStateShow } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { type AppState, type AppThunk, updateModuleData, updateModuleDataError } from '#/core/state';
import { rowsOf } from '#/transport/ask';
import type { QueryValues } from '#/transport/query';
import { type RequestOptions, requireData, requireList } from '#/transport/request';
import { getDataList, postData } from '#/transport/restPlaceholders';
import { addPage } from '#/widgets/lists/RecordLoader';
import { groupRows, type ListRow, type Section } from '#/widgets/lists/sections';
import { Toast } from '#/widgets/overlay/Toast';
import { moduleKey } from './keys';
import { beginLoad } from './loads';

/** The fields that lists read of any record. */
interface ServerRecord {
  id?: Id;
  updateTime?: number | string;
  createTime?: number | string;
  inspectionType?: string;
  qcState?: string;
}

export interface ListRecord extends ServerRecord {
  /** When the record was last changed. */
  showTime: string;
  /** The position in its reply. */
  index: number;
  /** The text for its state. */
  qcStateShow: string;
}

/** A list as it is stored under its key. */
export interface ModuleList {
  dataArray: Section<ListRow<ListRecord>>[];
  /** The page to load next. */
  page: number;
  hasMore: boolean;
  /** The number of records in each state. */
  badgeData?: Record<string, number>;
}

interface PageReply {
  content?: ServerRecord[];
  number?: number;
  last?: boolean;
}

export interface ListSource {
  baseUrl: string;
  /** The address that returns the number of records in each state. */
  summaryUrl?: string;
  key?: string;
  method?: string;
  body?: unknown;
  /** Stores the reply unchanged. */
  simpleData?: boolean;
  /** Runs before the records are loaded, for example to load the rights on them. */
  prepare?: () => Promise<void>;
  /** The requested page. Pages after the first are added to `dataArray`. */
  page?: number;
  dataArray?: ModuleList['dataArray'];
}

const toRow = (record: ServerRecord, index: number): ListRow<ListRecord> => {
  const { id, updateTime, createTime, inspectionType, qcState } = record;
  const isClosedPractice = inspectionType === TYPE_CODE_QUALITY_PRACTICE && qcState === QC_STATE_REVIEWED;
  const showTime = formatUnixtimestamp(updateTime || createTime);
  const qcStateShow = isClosedPractice ? '' : toQcStateShow(qcState);
  return { key: String(id), value: { ...record, showTime, index, qcStateShow } };
};

const keyOf = ({ key }: ListRow) => key;
const dayOf = ({ value }: ListRow<ListRecord>) => value.showTime.slice(0, 10);

/** Always the same object, so that a list without data causes no new rendering. */
const nothingYet: Partial<ModuleList> = {};

export const listOf = (state: AppState, key: string): Partial<ModuleList> =>
  (state.moduleDataReducer.data[key] as ModuleList | undefined) ?? nothingYet;

const loadCounts = async (url: string, params: QueryValues): Promise<Record<string, number> | undefined> => {
  try {
    const reply = await getDataList<{ qcState: string; count?: number }[]>(url, params);
    return Object.fromEntries((reply?.data ?? []).map(({ qcState, count = 0 }) => [qcState, count]));
  } catch (error) {
    logError('counts of a list', error);
    return undefined;
  }
};

/**
 * Loads a page of records and groups them by day. If the first page is loaded again, so are the further pages that the
 * user had opened, which keeps the scroll position.
 */
export const fetchData =
  (source: ListSource, params: QueryValues = {}): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { baseUrl, summaryUrl, key = moduleKey, method, body, page = 0, dataArray = [] } = source;
    if (source.simpleData) return dispatch(fetchDataSimple(key, source, params));
    const { badgeData } = listOf(getState(), key);
    const isCurrent = dispatch(beginLoad(key, [baseUrl, body, { ...params, page: undefined }], { badgeData }));
    const { page: loaded = 0 } = listOf(getState(), key);
    const ask = async (next: number) => {
      const query = { ...params, page: next };
      const request =
        method === 'POST'
          ? postData<PageReply>(baseUrl, body, query, { kind: 'read' })
          : getDataList<PageReply>(baseUrl, query);
      const answer: (PageReply & { data?: PageReply }) | undefined = requireData(await request);
      const rows = rowsOf(answer?.content ? answer : (answer?.data ?? answer));
      return { content: rows.map(toRow), last: answer?.last ?? true };
    };
    try {
      await source.prepare?.();
      // Further pages don't change the counts.
      const counts = summaryUrl && page === 0 ? loadCounts(summaryUrl, params) : badgeData;
      const shown = dataArray.flatMap(({ data }) => data);
      let pages = addPage(shown, await ask(page), page, keyOf);
      while (!page && pages.page < loaded && pages.hasMore && isCurrent()) {
        pages = addPage(pages.records, await ask(pages.page), pages.page, keyOf);
      }
      const { records, ...rest } = pages;
      const list: ModuleList = { ...rest, dataArray: groupRows(records, dayOf) };
      const shownCounts = await counts;
      if (isCurrent()) dispatch(updateModuleData(key, shownCounts ? { ...list, badgeData: shownCounts } : list));
    } catch (error) {
      if (isCurrent()) dispatch(updateModuleDataError(key, { error }));
    }
  };

/** Loads all records at once, without titles. @public */
export const fetchAllData =
  (key: string, { baseUrl }: { baseUrl: string }, params: QueryValues = {}): AppThunk<Promise<void>> =>
  async (dispatch) => {
    const isCurrent = dispatch(beginLoad(key, [baseUrl, params]));
    try {
      const records = requireList(await getDataList<ServerRecord[] | undefined>(baseUrl, params));
      const dataArray = [{ key: '', data: records.map(toRow) }];
      if (isCurrent()) dispatch(updateModuleData(key, { dataArray, page: 0, hasMore: false } satisfies ModuleList));
    } catch (error) {
      if (isCurrent()) dispatch(updateModuleDataError(key, { error }));
    }
  };

interface SimpleSource<T> extends Pick<ListSource, 'baseUrl' | 'prepare'> {
  convertData?: (data: T) => unknown;
  /** Gets the data, which are then not stored. */
  callback?: (data: unknown) => void;
  errorCallback?: (data: null, error: unknown) => void;
}

/** Loads data, converts them if wanted, and stores them or passes them to the callback. */
export const fetchDataSimple =
  <T = unknown>(
    key: string,
    { baseUrl, prepare, convertData = (data) => data, callback, errorCallback }: SimpleSource<T>,
    params: QueryValues = {},
    options: RequestOptions = {},
  ): AppThunk<Promise<void>> =>
  async (dispatch) => {
    const load = async () => {
      await prepare?.();
      return convertData(requireData(await getDataList<T>(baseUrl, params, options)) ?? ({} as T));
    };
    if (callback) {
      try {
        callback(await load());
      } catch (error) {
        if (errorCallback) errorCallback(null, error);
        else Toast.fail(`${t('错误信息：')}${(error as Error).message}`);
      }
      return;
    }
    const isCurrent = dispatch(beginLoad(key, [baseUrl, params]));
    try {
      const data = await load();
      if (isCurrent()) dispatch(updateModuleData(key, data));
    } catch (error) {
      if (isCurrent()) dispatch(updateModuleDataError(key, { error }));
    }
  };

interface ListUpdate extends Partial<ModuleList> {
  key: string;
}

/** Replaces the rows of a list, for example after ticking some. */
export const updateDataArray = ({ dataArray = [], key, page = 1, hasMore = false }: ListUpdate) =>
  updateModuleData(key, { dataArray, page, hasMore });
