/*
 * Shows a menu's records as cards in sections, with the records kept in the Redux store under
 * `dataKey`. `fetchData` joins the list's configuration with the current project, the filters and
 * a page number, then dispatches the request; the selectors bring the outcome back to the view.
 * The same function serves the first load, refreshing, further pages, reload events and the owner
 * that receives it through `onRef`.
 */
import { use, useCallback, useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { findViewByKey } from '#/core/lookup';
import { type MaybeNavigator, storage } from '#/core/session';
import { type AppDispatch, type AppState, updateModuleData } from '#/core/state';
import { useReload } from '#/platform/events';
import { InOwnProject } from '#/platform/inOwnProject';
import { useLatest } from '#/platform/useLatest';
import { useNetworkReturns } from '#/platform/useReconnects';
import { loadModuleRights } from '#/rights/pageRights';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import {
  type ActionParams,
  type CellAction,
  doAction,
  fetchData as fetchPage,
  type ListRecord,
  type ListSource,
  listOf,
  moduleKey,
  moduleUpdateKey,
} from '#/services/moduleData';
import { worksOffline } from '#/transport/network/connection';
import type { QueryValues } from '#/transport/query';
import { SectionListViewBase } from '#/widgets/lists/SectionListViewBase';
import type { ListRow } from '#/widgets/lists/sections';
import { CHANGE_UNANSWERED } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { DateGroupHeaderView } from '#/widgets/rows/DateGroupHeaderView';
import { offlineText } from '../lists/offlineText';
import { menuConfiguration, type ViewConfig } from './configuration';
import { GroupListCellView } from './GroupListCellView';

interface Props {
  menuId?: Id;
  tabItem?: { filterInfo?: { values?: QueryValues } };
  loadFilterInfo?: () => QueryValues | null | undefined;
  viewConfig?: ViewConfig;
  dataKey?: string;
  onRef?: (view: { fetchData: (page?: number) => void }) => void;
  navigation?: MaybeNavigator;
}

type Row = ListRow<ListRecord & { checked?: boolean; localUpdateTime?: number }>;

/**
 * Contains everything that should make a row count as new, so React replaces the card when one of
 * these values changes. Record 7 with `updateTime` 5 has the key "7-5-false-0", and "7-5-true-0"
 * once it is ticked.
 */
const rowKey = ({ value }: Row): string =>
  [value.id, value.updateTime, value.checked ?? false, value.localUpdateTime ?? 0].join('-');

/**
 * The menu's `extData` replaces `viewConfig` as a whole as the source of records; the two are not
 * merged. In `cellConfig` they are merged, and there `viewConfig` wins over the menu.
 */
const describe = ({ menuId, viewConfig = {} }: Props) => {
  const { config, extData, moduleCode } = menuConfiguration(menuId);
  const list: ViewConfig = extData ?? viewConfig;
  return {
    list,
    moduleCode: moduleCode ?? viewConfig.moduleCode,
    CellView: findViewByKey(list.viewType ?? '', GroupListCellView),
    cellConfig: { ...config, ...extData, ...viewConfig },
  };
};

/** The records of a menu's page, grouped by day and loaded page by page. */
export function GroupDataListView(props: Props) {
  const { dataKey = moduleKey, onRef } = props;
  // Worked out once per mount, so later changes to `menuId` or `viewConfig` have no effect. A new
  // `list` on each render would also renew `fetchData` and make the effect below load again and
  // again.
  const [{ list, moduleCode, CellView, cellConfig }] = useState(() => describe(props));
  const dispatch = useDispatch<AppDispatch>();
  const shown = useSelector((state: AppState) => listOf(state, dataKey));
  // Without an entry in the store, the list counts as loading.
  const isLoading = useSelector((state: AppState) => state.moduleDataReducer.isLoading[dataKey] ?? true);
  const error = useSelector((state: AppState) => state.moduleDataReducer.error[dataKey]);
  const marker = useSelector((state: AppState) => state.moduleDataReducer.data[moduleUpdateKey]);

  // Lets `fetchData` read the current filters and records without depending on them. As
  // dependencies, newly arrived records would create a new `fetchData`, which would trigger the
  // next load.
  const latest = useLatest({ props, shown });
  const fetchData = useCallback(
    async (page = 0) => {
      // Only the server has the whole list. The device has only the unsent records.
      if (worksOffline() && !page) dispatch(updateModuleData(dataKey, { dataArray: [], page: 0, hasMore: false }));
      const { props: asked, shown: before } = latest.current;
      const { baseUrl = '', summaryUrl, body, method, simpleData } = list;
      const prepare = () =>
        loadModuleRights(moduleCode).catch((error) => {
          // With a network, the failure is passed on to the caller of `prepare`.
          if (!worksOffline()) throw error;
          // Without a network, go on with the rights that are known, so that users can still create records.
          logError('rights of a list', error);
        });
      const source: ListSource = { baseUrl, summaryUrl, body, method, simpleData, prepare, key: dataKey };
      // Later entries win. The list's `params` may replace `size` and `deptId`, and the filters of
      // the tab and of the bars may replace any entry before them. For example, `params` with size
      // 20 gives pages of 20 instead of 10.
      const params = {
        size: 10,
        deptId: storage.loadProject(),
        ...list.params,
        page,
        ...asked.tabItem?.filterInfo?.values,
        ...asked.loadFilterInfo?.(),
      };
      await dispatch(fetchPage({ ...source, page, dataArray: before.dataArray }, params));
    },
    [dispatch, list, moduleCode, dataKey],
  );

  // Keeps the `onRef` of the first render, so an owner that passes a new inline function each time
  // is not called each time. It is called again only when `fetchData` changes.
  const announce = useRef(onRef);
  useEffect(() => announce.current?.({ fetchData }), [fetchData]);
  const returns = useNetworkReturns();
  const isOwnProject = use(InOwnProject);
  // Reload if a record was changed or deleted (marker), or if the network or the list's project is back.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the last two only trigger a reload
  useEffect(() => {
    // `deptId` is read from storage during the load, so a load while another project is chosen
    // could fetch the wrong records. When `isOwnProject` turns true, the effect runs again and
    // catches up.
    if (isOwnProject) void fetchData();
  }, [fetchData, isOwnProject, marker, returns]);
  // An unsent record was sent, rejected or discarded.
  useReload([RECORDS_CHANGED, CHANGE_UNANSWERED], () => void fetchData());

  // A cell needs to pass only what differs from the list. The list's settings fill in the rest,
  // and the action's own win where both have one.
  const onCellAction = (action: CellAction, params: ActionParams = {}) =>
    dispatch(doAction({ ...list, ...action } as CellAction, { ...params }));

  // Offline, an error is replaced by the text that explains where to find records. At the end of
  // the list, the page number is read from `latest` at that moment; if it is undefined, loading
  // starts at page 0.
  return (
    <SectionListViewBase<Row>
      dataArray={shown.dataArray as { key: string; data: Row[] }[] | undefined}
      isLoading={isLoading}
      error={error && worksOffline() ? { OffNetWork: true, message: offlineText() } : error}
      page={shown.page ?? 0}
      hasMore={shown.hasMore ?? false}
      cardWidth={380}
      renderKeyExtractor={rowKey}
      renderItemView={(item, index) => (
        <CellView
          key={rowKey(item)}
          item={item}
          index={index}
          config={cellConfig}
          dataKey={dataKey}
          navigation={props.navigation}
          onCellAction={onCellAction}
        />
      )}
      renderSectionHeaderView={({ section }) => <DateGroupHeaderView text={section.key} />}
      renderFooterView={() => <View style={{ height: 80 }} />}
      renderEmptyView={() => <NoDataView text={worksOffline() ? offlineText() : t('暂无数据')} />}
      onRefresh={() => fetchData()}
      onEndReached={() => fetchData(latest.current.shown.page)}
    />
  );
}
