/*
 * Shows the deliveries of the current project in tabs, with counts for two of them and a create
 * button for users who may apply. The state of a tab and its filter values form the query of its
 * list, and `filterOf` turns that query into the filter of the request. The tab objects are built
 * once and completed in place when the site sections arrive.
 */
import { useEffect, useMemo } from 'react';
import { StyleSheet } from 'react-native';
import {
  EQUIPMENT_CLASSIFY_STATUS_LIST,
  EQUIPMENT_CLASSIFY_STATUS_LIST_JL,
  QC_STATE_MY_CREATED,
  QC_STATE_MY_TODO,
  QC_STATE_NOTIFICATION_ME,
} from '#/core/constants';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { AboveBar, CreateBar } from '#/records';
import { choice, stateTabs } from '#/records/lists/listFilter';
import { predicates } from '#/rights/predicates';
import { getMaximumSegments } from '#/services/buildings';
import {
  FACILITIES_CHANGED,
  type FacilityFilter,
  getFacilityAcceptances,
  getFacilityCount,
} from '#/services/materials';
import type { FilterValues } from '#/widgets/filter/FilterPaneView';
import { RecordList } from '#/widgets/lists/RecordList';
import { type StateTab, StateTabs } from '#/widgets/lists/StateTabs';
import { useRecord } from '#/widgets/lists/useRecord';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';
import { filtersOf } from '#/widgets/tabs/tabItem';
import DeliveryCard from './DeliveryCard';
import { loadFacilityFilterInfo, toFacilityFilter } from './states';

const SIZE = 20;

/**
 * Used only for tabs without a filter pane. The keys are the states of the tabs, the values what
 * the service expects as the source.
 */
const sources: Record<string, string> = {
  [QC_STATE_MY_CREATED]: 'MINE',
  [QC_STATE_MY_TODO]: 'TODO',
  [QC_STATE_NOTIFICATION_ME]: 'CC',
};

/**
 * `chosen` is undefined for a tab without a filter, and an object, possibly empty, for a tab with
 * one. `filterOf` relies on this difference.
 */
type Shown = Pick<StateTab, 'state'> & { chosen?: FilterValues };

const filterOf = ({ state, chosen }: Shown): FacilityFilter => {
  // An empty object is truthy, so a tab with a filter takes this path even before the user has
  // chosen anything, and the `sources` table isn't consulted for it.
  if (chosen) return toFacilityFilter(chosen);
  const source = sources[state];
  return source ? { sources: [source] } : {};
};

/**
 * The result is keyed by state like the tabs. A count missing from the reply becomes 0, and the
 * notification state gets no entry at all.
 */
const loadCounts = async () => {
  const { mineCount = 0, todoCount = 0 } = await getFacilityCount(storage.loadProject());
  return { [QC_STATE_MY_CREATED]: mineCount, [QC_STATE_MY_TODO]: todoCount };
};

/** The tabs with their filter. The site sections are added to the filter once they are loaded. */
function useTabs(): StateTab[] {
  // The effect below writes into these objects, so they are built once and keep their identity
  // between renders.
  const tabs = useMemo(
    () =>
      stateTabs(
        storage.isSGDW() ? EQUIPMENT_CLASSIFY_STATUS_LIST : EQUIPMENT_CLASSIFY_STATUS_LIST_JL,
        loadFacilityFilterInfo(),
      ),
    [],
  );
  const { record: segments } = useRecord({ load: () => getMaximumSegments(storage.loadProject()), query: null });
  // Runs first while `segments` is still undefined, which leaves the groups empty, and again when
  // the sections are loaded. It changes the tabs in place and sets no state, so it causes no
  // render itself.
  useEffect(() => {
    for (const { groups } of filtersOf(tabs)) {
      // The sections are expected to be the first group of each filter; another order in the
      // filter would fill the wrong group. Only an empty group is filled, so existing choices
      // aren't overwritten.
      const [sections] = groups;
      if (sections?.items.length === 0) sections.items = (segments ?? []).map(({ id, name = '' }) => choice(name, id));
    }
  }, [tabs, segments]);
  return tabs;
}

interface ListProps {
  query: Shown;
  onReload: () => void;
}

function FacilityListView({ query, onReload }: ListProps) {
  const list = useRecords({
    // `shown` is the query handed back by `useRecords`, so the filter is derived from the same
    // value that triggers the load. The list also reloads when `FACILITIES_CHANGED` is emitted.
    load: (page, shown) => getFacilityAcceptances(storage.loadProject(), page, SIZE, filterOf(shown)),
    query,
    reloadOn: [FACILITIES_CHANGED],
    onReload,
  });
  return (
    <RecordList
      list={list}
      cardWidth={380}
      renderRow={({ item }) => <DeliveryCard item={{ key: String(item.id), value: item }} />}
      contentStyle={styles.list}
    />
  );
}

/** The deliveries of materials and devices, with the next steps for them. */
export default function EquipmentListPage({ navigation }: { navigation: Navigator }) {
  const tabs = useTabs();
  // Both checks must pass before the create bar appears. `isSGDW` also decides which set of tabs
  // `useTabs` builds.
  const mayApply = storage.isSGDW() && predicates.isEquipmentCreate();
  return (
    <Page navigation={navigation} title={t('材设清单')} column="full">
      <AboveBar bar={mayApply && <CreateBar onPress={() => storage.pushNext(navigation, 'FacilityApplyPage')} />}>
        <StateTabs
          tabs={tabs}
          start={2}
          loadCounts={loadCounts}
          renderList={({ state, filterInfo }, pane) => (
            <FacilityListView {...pane} query={{ state, chosen: filterInfo && (filterInfo.values ?? {}) }} />
          )}
        />
      </AboveBar>
    </Page>
  );
}

const styles = StyleSheet.create({ list: { paddingTop: 10 } });
