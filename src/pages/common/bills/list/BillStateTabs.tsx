/*
 * Turns a feature's states into tabs, each with its own list of bills. The type and checkpoint in
 * `shown` go both to `countBills` and to every list, so numbers and rows are narrowed in the same
 * way. What the user picks in the filter tab passes through `toListFilter` before it reaches the
 * list.
 */
import { useMemo } from 'react';
import { QC_STATE_FILTER } from '#/core/constants';
import { t } from '#/core/i18n';
import { OfflineStateUtil } from '#/services/network';
import type { FilterInfo } from '#/widgets/FilterPaneView';
import { type StateTab, StateTabs } from '#/widgets/lists/StateTabs';
import { type BillFeature, type BillQuery, countBills } from '..';
import { BillListView } from './BillListView';
import { toListFilter } from './billFilter';

interface Props extends Pick<BillQuery, 'inspectionType' | 'checkpointId' | 'checkpointName'> {
  feature: BillFeature;
  tabs: readonly { name: string; state: string }[];
  /** What the last tab lets the user choose from. */
  filterInfo: FilterInfo;
}

/** A list of bills for each state, with how many wait in it, and one for what the user filters. */
export function BillStateTabs({ feature, tabs, filterInfo, ...shown }: Props) {
  // Only the filter tab gets an icon and a pane. The memo holds as long as callers pass the same
  // `tabs` and `filterInfo` objects.
  const items = useMemo(
    () =>
      tabs.map(
        ({ name, state }): StateTab => ({
          title: t(name),
          state,
          ...(state === QC_STATE_FILTER && { icon: 'icon_navigation_filter', config: { filterInfo } }),
        }),
      ),
    [tabs, filterInfo],
  );
  // Offline the counts are undefined rather than zero, as nothing was counted.
  return (
    <StateTabs
      tabs={items}
      loadCounts={async () => (OfflineStateUtil.isOnLine() ? countBills(feature, shown) : undefined)}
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
