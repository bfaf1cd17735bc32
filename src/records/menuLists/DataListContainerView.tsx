import { type ReactNode, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Id } from '#/core/ids';
import { findViewByKey } from '#/core/lookup';
import type { AnyComponent } from '#/core/registry';
import type { MaybeNavigator } from '#/core/session';
import { color } from '#/core/tokens';
import { moduleKey } from '#/services/moduleData';
import type { QueryValues } from '#/transport/query';
import { AboveBar } from '..';
import { menuConfiguration, type PageConfig, type ViewConfig } from './configuration';
import { GroupDataListView } from './GroupDataListView';

/** A bar beside the records, which may filter them. */
interface BarHandle {
  loadFilterInfo?: () => QueryValues | null | undefined;
}

/** The view that shows the records. */
interface DataHandle {
  fetchData: (page?: number) => void;
}

interface DataListContainerHandle {
  loadFilterInfo: () => QueryValues;
  /** Reloads the records. */
  updateDataAction: () => void;
}

interface Props {
  onRef?: (container: DataListContainerHandle) => void;
  menuId?: Id;
  tabItem?: object;
  pageConfig?: PageConfig;
  viewConfig?: ViewConfig;
  dataKey?: string;
  navigation?: MaybeNavigator;
  /** Passed on to the bars, for example the to-do for which records are created. */
  item?: object;
}

type Bar = 'headerBarView' | 'footerBarView' | 'floatBarView';
const bars: Bar[] = ['headerBarView', 'footerBarView', 'floatBarView'];

/** A page that the server's menu configures: records, and bars to filter them and to create new ones. */
export function DataListContainerView({
  onRef,
  menuId,
  tabItem = {},
  pageConfig = {},
  viewConfig = {},
  ...props
}: Props) {
  const [config] = useState<PageConfig>(() => {
    const { config: entry, extData } = menuConfiguration(menuId);
    return { ...pageConfig, ...entry, ...extData };
  });
  // Lists with the same key share their records.
  const dataKey = config.dataKey ?? props.dataKey ?? (menuId === undefined ? moduleKey : `menu_${menuId}`);
  const views = useRef<Partial<Record<Bar, BarHandle | null>>>({});
  const data = useRef<DataHandle>(null);

  const [container] = useState<DataListContainerHandle>(() => ({
    loadFilterInfo: () => Object.assign({}, ...bars.map((bar) => views.current[bar]?.loadFilterInfo?.())),
    updateDataAction: () => data.current?.fetchData(),
  }));
  const announce = useRef(onRef);
  useEffect(() => announce.current?.(container), [container]);

  const common = { navigation: props.navigation, tabItem, menuId, dataKey, item: props.item };
  const draw = (bar: Bar): ReactNode => {
    const BarView: AnyComponent | undefined = findViewByKey(config[bar] ?? '');
    if (!BarView) return null;
    const keep = (view: BarHandle | null) => {
      views.current[bar] = view;
      // This bar's code was loaded late, so the records were loaded without its filter. Load them again.
      if (Object.keys(view?.loadFilterInfo?.() ?? {}).length) data.current?.fetchData();
    };
    return <BarView {...common} pageConfig={pageConfig} updateDataAction={container.updateDataAction} onRef={keep} />;
  };
  const Records = findViewByKey(config.dataView ?? '', GroupDataListView);
  return (
    <View style={styles.page}>
      {draw('headerBarView')}
      <AboveBar
        bar={
          <View>
            {draw('footerBarView')}
            {draw('floatBarView')}
          </View>
        }
      >
        <Records
          {...common}
          viewConfig={viewConfig}
          loadFilterInfo={container.loadFilterInfo}
          onRef={(view: DataHandle) => {
            data.current = view;
          }}
        />
      </AboveBar>
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
