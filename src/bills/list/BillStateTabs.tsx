import { useMemo } from 'react';
import type { ListTab } from '#/core/constants';
import { stateTabs, toListFilter } from '#/records/lists/listFilter';
import { reachesServer } from '#/transport/network/connection';
import type { FilterInfo } from '#/widgets/filter/FilterPaneView';
import { StateTabs } from '#/widgets/lists/StateTabs';
import { type BillFeature, type BillQuery, countBills } from '..';
import { BillListView } from './BillListView';

interface Props extends Pick<BillQuery, 'inspectionType' | 'checkpointId' | 'checkpointName'> {
  feature: BillFeature;
  tabs: readonly ListTab[];
  /** The choices of the last tab. */
  filterInfo: FilterInfo;
}

/** A list of bills for each state, with the number of bills that wait, and a list that the user can filter. */
export function BillStateTabs({ feature, tabs, filterInfo, ...shown }: Props) {
  const items = useMemo(() => stateTabs(tabs, filterInfo), [tabs, filterInfo]);
  return (
    <StateTabs
      tabs={items}
      loadCounts={async () => (reachesServer() ? countBills(feature, shown) : undefined)}
      renderList={({ state, filterInfo: chosen }, pane) => (
        <BillListView
          {...shown}
          {...pane}
          feature={feature}
          qcState={state}
          filter={chosen?.values && toListFilter(chosen.values)}
        />
      )}
    />
  );
}
