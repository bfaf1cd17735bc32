/*
 * Shows the project's tasks in tabs by state, with a header for scanning, choosing days and
 * further actions. The page owns the chosen range of days: the header sets it, a tag above the
 * tabs clears it, and the tabs without a filter put it into their query. Each tab's list loads
 * page by page through FixPointService and reloads on its own topic. Which tabs and buttons appear
 * depends on the user's rights and on isFixPointV2.
 */
import { useEffect, useMemo, useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { Pages } from '#/core/pages';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import type { AnyTopic } from '#/platform/events';
import { predicates } from '#/rights/predicates';
import { FOLLOWED } from '#/services/bills/notices';
import { useReachesServer } from '#/transport/network/connection';
import type { QueryValues } from '#/transport/query';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { loadIcon } from '#/widgets/icons/icons';
import { RecordList } from '#/widgets/lists/RecordList';
import { type StateTab, StateTabs } from '#/widgets/lists/StateTabs';
import { useRecords } from '#/widgets/lists/useRecords';
import { RowMenu } from '#/widgets/RowMenu';
import { DeletableTagsView } from '#/widgets/tags/DeletableTagsView';
import { FixPointService } from '../FixPointService';
import { visitUnplanned } from '../openPages';
import { getStateText, STATE_DONE, STATE_LATE, STATE_WAITING } from '../tasks';
import { FixPointInspectionListCell } from './FixPointInspectionListCell';
import { loadFilterData, toTaskQuery } from './taskFilter';

interface TaskTab extends StateTab {
  /** The topic that reloads the tab's list. */
  updateKey: AnyTopic;
}

/**
 * The empty state stands for all tasks and is left out of the query later. 'filter' is only the
 * tab's key, as that tab's query comes from the chosen filter values. loadFilterData is called
 * while the tabs are built, not when the tab is opened, and only for users with the right to
 * filter.
 */
const getFilterBarList = (): TaskTab[] => [
  { title: t('全部'), state: '', updateKey: 'UPDATE_STATE_ALL' },
  { title: getStateText(STATE_WAITING), state: String(STATE_WAITING), updateKey: 'UPDATE_STATE_EDIT' },
  { title: getStateText(STATE_DONE), state: String(STATE_DONE), updateKey: 'UPDATE_STATE_OVER' },
  { title: getStateText(STATE_LATE), state: String(STATE_LATE), updateKey: 'UPDATE_STATE_OVERDUE' },
  ...(predicates.hasFixPointFilterAuthority()
    ? [
        {
          title: t('筛选'),
          state: 'filter',
          updateKey: 'UPDATE_STATE_FILTER' as const,
          icon: 'icon_navigation_filter',
          config: { filterInfo: loadFilterData() },
        },
      ]
    : []),
];

interface ListProps {
  navigation: Navigator;
  query: QueryValues;
  updateKey: AnyTopic;
}

const SIZE = 20;

function TaskList({ navigation, query, updateKey }: ListProps) {
  // The query is given a second time beside load, because the hook can't see the values that the
  // load function has closed over.
  const list = useRecords({
    // Order matters in this object: page and size come last, so no query can override the paging,
    // while a projectId in the query would replace the stored one.
    load: (page) =>
      FixPointService.getFixPointInspectionPageList({ projectId: storage.loadProject(), ...query, page, size: SIZE }),
    query,
    reloadOn: [updateKey, FOLLOWED],
  });
  return (
    <RecordList
      list={list}
      cardWidth={380}
      renderRow={({ item }) => <FixPointInspectionListCell item={item} navigation={navigation} />}
      contentStyle={styles.list}
    />
  );
}

/** The range of days that the page for choosing it returns. */
type TimeRange = Parameters<NonNullable<Pages['ConstructionLogListFilterTimePage']['callback']>>[0];

/**
 * The range is owned by the page; it comes in here only so that the page for choosing days can
 * start from the earlier filters.
 */
interface HeaderProps {
  navigation: Navigator;
  range?: TimeRange;
  onRange: (range: TimeRange) => void;
}

/** The buttons in the header of the list. */
function HeaderItems({ navigation, range, onRange }: HeaderProps) {
  // Hooks have to run in the same order at each render, so this one must stay above the early
  // return.
  const isOnline = useReachesServer();
  const isNewer = predicates.isFixPointV2();
  // Conditions that fail leave false in the array, and the filter at the end removes it. Without
  // V2 the menu has the unplanned visit and nothing else. With V2 the visit needs its own right,
  // and handing over needs both its right and a connection to the server.
  const entries = [
    (!isNewer || predicates.hasFixPointTempCreateAuthority()) && {
      key: 'visit',
      title: t('临时巡视'),
      run: () => visitUnplanned(navigation),
    },
    isNewer &&
      isOnline &&
      predicates.hasFixPointBatchAssignmentAuthority() && {
        key: 'assign',
        title: t('转派'),
        run: () => storage.pushNext(navigation, 'FixPointInspectionAssignmentPage', { title: t('定点巡视') }),
      },
  ].filter((entry) => !!entry);
  if (!entries.length) return null;
  // Gets the key of the chosen entry from the menu and runs that entry; an unknown key does
  // nothing.
  const choose = (key: string) => entries.find((entry) => entry.key === key)?.run();
  const scan = () =>
    storage.pushNext(navigation, 'QrScanAndTakePicturePage', {
      title: t('扫一扫'),
      needPictureInfo: true,
      // The type is taken from runMyTask itself, so a change to its parameter shows up here when
      // types are checked. The promise is not awaited, so runMyTask has to report its own
      // failures.
      scanCallback: (reading: Parameters<typeof FixPointService.runMyTask>[0]) =>
        void FixPointService.runMyTask(reading, navigation),
    });
  return (
    <>
      {predicates.hasFixPointQrScanAuthority() && (
        <BarItems.RightBarItem imageSource={loadIcon('icon_nav_scan')} label={t('扫一扫')} onPress={scan} />
      )}
      {!isNewer && (
        <BarItems.RightBarItem
          imageSource={loadIcon('icon_fix_point_filter')}
          label={t('选择时间')}
          onPress={() =>
            storage.pushNext(navigation, 'ConstructionLogListFilterTimePage', {
              filters: range?.filters,
              callback: onRange,
            })
          }
        />
      )}
      <BarItems.RightBarItem
        imageSource={loadIcon('icon_process_dot')}
        label={t('更多')}
        onPress={(_navigation, _event, pressed) => pressed && RowMenu.popover(pressed, entries, choose)}
      />
    </>
  );
}

interface Props {
  navigation: Navigator;
  route: { params?: { name?: string; title?: string; params?: { name?: string } } };
}

/** The open and the finished visits to the points of the project. */
export default function FixPointInspectionListPage({ navigation, route }: Props) {
  // The title comes from the innermost name, then the outer name, then title, then the fixed text.
  // Only null and undefined are passed over, so an empty name would give an empty title.
  const { name, title, params } = route.params ?? {};
  // Built once per visit to the page, so that a render doesn't call loadFilterData again. Rights
  // that change meanwhile show in the tabs after the page is opened anew.
  const tabs = useMemo(getFilterBarList, []);
  // Undefined means no limit on the days; deleting the tag returns to that.
  const [range, setRange] = useState<TimeRange>();
  // An empty start or end becomes undefined, the same as when no range was chosen, so no empty
  // text goes into the query as a date.
  const days = { startDate: range?.startTime || undefined, endDate: range?.endTime || undefined };
  // Runs after the first render and doesn't hold up the lists. A failure is only logged, so the
  // page stays usable without the kept visits.
  useEffect(() => {
    FixPointService.initOfflineData().catch((error) => logError('kept visits', error));
  }, []);
  // In the tabs below, a tab with filterInfo builds its query from the filter alone and ignores
  // the chosen days. Before values have been chosen it starts from an empty object. For the
  // waiting tab with a start day but no end, the query has the state and startDate, with endDate
  // undefined.
  return (
    <View style={styles.page}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <PageHeader
        title={params?.name ?? name ?? title ?? t('定点巡视')}
        column="full"
        right={<HeaderItems {...{ navigation, range }} onRange={setRange} />}
        onBack={() => storage.goBack(navigation)}
      />
      {!!range?.text && (
        <DeletableTagsView dataList={[range.text]} getText={String} onDelete={() => setRange(undefined)} />
      )}
      <StateTabs
        tabs={tabs}
        renderList={({ state, updateKey, filterInfo }) => (
          <TaskList
            {...{ navigation, updateKey }}
            query={filterInfo ? toTaskQuery(filterInfo.values ?? {}) : { state: state || undefined, ...days }}
          />
        )}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page }, list: { paddingTop: 10 } });
