/*
 * Keeps the filter of a menu's module in state and feeds it to a record list as its query, so a
 * new filter makes the list load again. Each load checks the required filters, waits for the
 * module's rights, asks the server and converts the reply. The parent gets a `fetchData` handle
 * through `onRef` and calls it after the surrounding bars have changed.
 */
import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import type { Id } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import type { AppState } from '#/core/state';
import { useLatest } from '#/platform/useLatest';
import { loadModuleRights } from '#/rights/pageRights';
import { moduleUpdateKey } from '#/services/moduleData';
import type { QueryValues } from '#/transport/query';
import { requireData } from '#/transport/request';
import { getDataList } from '#/transport/restPlaceholders';
import { type Records, useRecords } from '#/widgets/lists/useRecords';
import { menuConfiguration, type ViewConfig } from './configuration';

/** Props that `DataListContainerView` passes to the view with the records. */
export interface MenuDataProps {
  menuId?: Id;
  navigation?: MaybeNavigator;
  /** The tab's own filter is applied too. */
  tabItem?: { filterInfo?: { values?: QueryValues } };
  /** Returns the filters of the surrounding bars. */
  loadFilterInfo?: () => QueryValues | null | undefined;
  onRef?: (view: { fetchData: () => void }) => void;
}

const isSet = (value: unknown) => (Array.isArray(value) ? value.length > 0 : value !== null && value !== undefined);

interface Options<T, Reply> {
  /** Required filters. Without them, nothing is loaded. */
  needs?: readonly string[];
  /** Filters that are not sent to the server. */
  without?: readonly string[];
  convert: (reply: Reply) => T[] | Promise<T[]>;
}

/** Loads the data of a menu's module with the current filters. */
export function useMenuData<T, Reply>(
  { menuId, tabItem, loadFilterInfo, onRef }: MenuDataProps,
  { needs = [], without = [], convert }: Options<T, Reply>,
): { list: Records<T>; filter: QueryValues } {
  // Read once, when the view mounts. A `moduleCode` inside `extData` loses to the one of the menu
  // entry.
  const [{ moduleCode, baseUrl = '', params }] = useState(() => {
    const { extData, ...entry } = menuConfiguration(menuId);
    const module: ViewConfig = { ...extData };
    return { ...module, moduleCode: entry.moduleCode };
  });
  // Later spreads win: a `deptId` from the tab or the bars replaces the current project. The
  // function is created once, but it reads the project and calls `loadFilterInfo` anew each time.
  const [ask] = useState(
    () => (): QueryValues => ({
      deptId: storage.loadProject(),
      ...params,
      ...tabItem?.filterInfo?.values,
      ...loadFilterInfo?.(),
    }),
  );
  const [filter, setFilter] = useState(ask);
  const list = useRecords<T, QueryValues>({
    load: async (_page, values) => {
      // Null, undefined and an empty array count as missing, while 0, false and an empty text
      // count as set.
      if (!needs.every((key) => isSet(values[key]))) return [];
      await loadModuleRights(moduleCode);
      const sent = { ...values, ...Object.fromEntries(without.map((key) => [key, null])) };
      return convert(requireData(await getDataList<Reply>(baseUrl, sent)));
    },
    query: filter,
    marker: useSelector((state: AppState) => state.moduleDataReducer.data[moduleUpdateKey]),
  });

  const latest = useLatest({ filter, list, onRef });
  useEffect(() => {
    latest.current.onRef?.({
      fetchData: () => {
        const next = ask();
        // An equal filter would bring no new query, so the list is told to reload. `latest` is
        // needed because this closure outlives the render that created it.
        if (JSON.stringify(next) === JSON.stringify(latest.current.filter)) latest.current.list.reload();
        else setFilter(next);
      },
    });
  }, [ask]);
  return { list, filter };
}
