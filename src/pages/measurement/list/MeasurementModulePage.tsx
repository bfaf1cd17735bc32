/*
 * Builds the main page of the module with two tabs: the bills, split by state, and the statistics
 * from a web module. The list tab gets its tabs and counts from the functions here and passes each
 * tab's state to MeasurementListView. Buttons depend on the user's rights, the tenant's settings
 * and the connection. Shortly after the page appears, it also starts loading the code of the pages
 * needed for a measurement.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { MEASUREMENT_CLASSIFY_STATUS_LIST } from '#/core/constants';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { findPageByKey, findViewByKey } from '#/core/lookup';
import type { LazyComponent } from '#/core/registry';
import { type Navigator, storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { ModelUpdateNoticeBar } from '#/preview/ModelUpdateNoticeBar';
import { fileLists } from '#/preview/places';
import { ModulePage } from '#/records';
import { predicates } from '#/rights/predicates';
import { getMeasurementInventorySummary } from '#/services/measurement';
import { reachesServer, useReachesServer } from '#/transport/network/connection';
import { BarItems } from '#/widgets/header/BarItems';
import { loadIcon } from '#/widgets/icons/icons';
import { StateTabs } from '#/widgets/lists/StateTabs';
import { NoDataView } from '#/widgets/NoDataView';
import { MeasurementListView } from './MeasurementListView';

/** The menu entry of the web module with the statistics. */
const STATISTICS_MENU = -19888;
const STATISTICS = 'homeMeasuredData';

/** Contractors have no drafts, so the second tab is omitted for them. */
const tabsOfUser = () =>
  MEASUREMENT_CLASSIFY_STATUS_LIST.filter((_tab, index) => index !== 1 || !storage.isSGDW()).map(({ name, state }) => ({
    title: t(name),
    state,
  }));

/**
 * Turns the summary into an object from state to count: a count of 3 for state "a" becomes { a: 3
 * }. Without a server or the right to browse, no request is made and the result is undefined; an
 * answer without data gives an empty object.
 */
const loadCounts = async () => {
  if (!reachesServer() || !predicates.isMeasurementBrowser()) return undefined;
  const counts = (await getMeasurementInventorySummary(storage.loadProject()))?.data ?? [];
  // The first tab contains all bills and has no count.
  return Object.fromEntries(counts.filter(({ qcState }) => qcState).map(({ qcState, count }) => [qcState, count]));
};

/**
 * The state of the tab is set after the props of the pane are spread, so it wins over a qcState
 * among them.
 */
const MeasurementChecklistView = () => (
  <>
    <ModelUpdateNoticeBar />
    <StateTabs
      tabs={tabsOfUser()}
      loadCounts={loadCounts}
      renderList={({ state }, pane) => <MeasurementListView {...pane} qcState={state} />}
    />
  </>
);

/**
 * The view is looked up by key at each render. If none is registered, the tab shows the empty
 * notice instead of failing.
 */
function MeasurementDataView({ navigation }: { navigation: Navigator }) {
  const WebModule = findViewByKey('ThirdView');
  return WebModule ? (
    <WebModule menuId={STATISTICS_MENU} moduleCode={STATISTICS} navigation={navigation} />
  ) : (
    <NoDataView />
  );
}

/** Loads the code of the next pages early, because there may be no network at the place of the measurement. */
const fetchNextPages = () => {
  for (const name of ['MeasurementBasicInfoPage', 'MeasurementRecordAddPage', 'MeasurementResultPage']) {
    // Partial, because the page may not be registered or may have no preload. The optional calls
    // then skip the page.
    const page: Partial<LazyComponent> | undefined = findPageByKey(name);
    // Each page is loaded on its own, so one failure is logged with the page's name and doesn't
    // stop the others.
    page?.preload?.().catch((error: unknown) => logError(name, error));
  }
};

/**
 * Both are needed: the tenant's setting and a registered page for the models. Otherwise the button
 * isn't drawn.
 */
const hasModels = () => TenantCustomConfig.commonCustomConfig().model.enable && !!findPageByKey('RelevantModlePage');

/** Opens a model that shows the measured elements. A measurement can be started there. */
const openModels = (navigation: Navigator) =>
  storage.pushNext(navigation, 'RelevantFileListView', {
    ...fileLists.model,
    relevantData: { pageType: 'PAGE_TYPE_MEASUREMENT_MODEL' },
  });

/** The main page of the module, with the list of bills and the statistics. */
export default function MeasurementModulePage({ navigation }: { navigation: Navigator }) {
  useEffect(() => {
    // The delay of one second keeps this loading apart from the first display of the page.
    const timer = setTimeout(fetchNextPages, 1000);
    // Leaving the page within that second cancels the loading.
    return () => clearTimeout(timer);
  }, []);
  // The hook redraws the page when the connection changes, so the search button comes and goes
  // with the server. loadCounts runs outside of rendering and asks the plain function instead.
  const isServerThere = useReachesServer();
  const search = () => storage.pushNext(navigation, 'MeasurementSearchPage');
  return (
    <ModulePage
      navigation={navigation}
      tabs={[
        {
          title: t('抽检清单'),
          icon: 'icon_tab_quality_list',
          renderRight: () => (
            <View style={styles.buttons}>
              {hasModels() && <BarItems.RightBarItem text={t('模型')} onPress={() => openModels(navigation)} />}
              {isServerThere && (
                <BarItems.RightBarItem imageSource={loadIcon('icon_main_search')} label={t('搜索')} onPress={search} />
              )}
            </View>
          ),
          renderContent: () => <MeasurementChecklistView />,
        },
        {
          title: t('实测数据'),
          icon: 'icon_tab_check_point',
          renderContent: () => <MeasurementDataView navigation={navigation} />,
        },
      ]}
      onCreate={
        predicates.isMeasurementCreate() ? () => storage.pushNext(navigation, 'MeasurementBasicInfoPage') : undefined
      }
    />
  );
}

const styles = StyleSheet.create({ buttons: { flexDirection: 'row' } });
