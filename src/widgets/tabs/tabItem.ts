import type { ReactElement } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import type { AnyComponent } from '#/core/registry';
import { type FilterInfo, FilterPaneView } from '../filter/FilterPaneView';

/** A tab, as the menu defines it. Its current filter is stored here, so that it is kept when the bar unmounts. */
export interface TabItem {
  title?: string;
  icon?: string | null;
  moduleCode?: string | null;
  config?: {
    /** Name of the view that renders the tab. */
    tabItemView?: string;
    filterInfo?: FilterInfo;
    /** Names of the numbers in the module's data that are added up for the badge. */
    badgeKeys?: string[];
  } | null;
  filterInfo?: FilterInfo;
}

/** The mark below the active tab. "none" for all others. */
export type TabIndicator = ReactElement | 'none';
export type BuildTextStyle = (active: boolean, indicator: TabIndicator) => StyleProp<TextStyle>;

/** Props for a view that renders a tab. */
export interface TabFaceProps {
  item: TabItem;
  active: boolean;
  indicator: TabIndicator;
  buildTextStyle: BuildTextStyle;
}

/** A view that renders a tab may have its own filter pane. */
interface TabFilter {
  showFilter?: (filter: FilterInfo | undefined, onFinish: (result?: FilterInfo) => void) => void;
}

const patrolFilterModule = 'Tellan_Project_Patrol_Inspection_Filter_For_Mobile';

/** The name of the view that renders a tab, and whether the tab uses its own filter record. */
export function tabFace({ config, moduleCode }: TabItem): { name?: string; ownFilter: boolean } {
  if (config?.tabItemView) return { name: config.tabItemView, ownFilter: true };
  if (moduleCode === patrolFilterModule) return { name: 'PatrolInspectionTabItemView', ownFilter: false };
  return { ownFilter: true };
}

/** Stores a filter on its tab, together with the values for the list's query. */
export function setFilter(tab: TabItem, result: FilterInfo): void {
  const values = FilterPaneView.convertFilterData(result);
  tab.filterInfo = Object.assign(result, { values, hasChange: Object.keys(values).length > 0 });
}

/** The original and the changed filters of tabs, so that choices which load late can be added to them. */
export const filtersOf = (tabs: readonly TabItem[]): FilterInfo[] => {
  const filters = tabs.flatMap(({ config, filterInfo }) => [config?.filterInfo, filterInfo]);
  return [...new Set(filters)].filter((filter) => !!filter);
};

/** The pane edits a copy of the filter, which lacks the choices that were loaded after it was opened. */
const withLateChoices = (result: FilterInfo, known?: FilterInfo): FilterInfo => ({
  ...result,
  groups: result.groups.map((group, index) => (group.items.length ? group : (known?.groups[index] ?? group))),
});

/** Opens the filter of a tab, and calls back when it is confirmed. Without a filter, calls back at once. */
export function chooseTab(tab: TabItem, view: AnyComponent | undefined, onChosen: () => void): void {
  const confirm = (result?: FilterInfo) => {
    if (!result) return;
    setFilter(tab, withLateChoices(result, tab.filterInfo));
    onChosen();
  };
  const { showFilter }: TabFilter = Object(view);
  const template = tabFace(tab).ownFilter ? tab.config?.filterInfo : undefined;
  if (template) {
    tab.filterInfo ??= template;
    FilterPaneView.showFilterRight(tab.filterInfo, confirm);
  } else if (showFilter) {
    showFilter(tab.filterInfo, confirm);
  } else {
    onChosen();
  }
}

/** The sum of the numbers under a tab's badge keys. They are in `badgeData`, or in `data` itself if that is null. */
export function badgeCount(keys: string[] | undefined, data: Record<string, unknown>): number {
  const source = data.badgeData === null ? data : Object(data.badgeData);
  return (keys ?? []).reduce((sum, key) => sum + (Number.parseInt(String(source[key]), 10) || 0), 0);
}
