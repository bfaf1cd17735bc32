import type { ReactElement } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import type { AnyComponent } from '#/core/registry';
import { type FilterInfo, FilterPaneView } from '../filter/FilterPaneView';

/** A tab as the menu gives it. Its live filter stays on the record, so that it outlives the bar. */
export interface TabItem {
  title?: string;
  icon?: string | null;
  moduleCode?: string | null;
  config?: {
    /** Name of the view that draws the tab. */
    tabItemView?: string;
    filterInfo?: FilterInfo;
    /** Which numbers of the module's data make the badge. */
    badgeKeys?: string[];
  } | null;
  filterInfo?: FilterInfo;
}

/** The mark under the active tab; "none" everywhere else. */
export type TabIndicator = ReactElement | 'none';
export type BuildTextStyle = (active: boolean, indicator: TabIndicator) => StyleProp<TextStyle>;

/** What a view that draws a tab gets. */
export interface TabFaceProps {
  item: TabItem;
  active: boolean;
  indicator: TabIndicator;
  buildTextStyle: BuildTextStyle;
}

/** A view that draws a tab may bring a filter pane of its own. */
interface TabFilter {
  showFilter?: (filter: FilterInfo | undefined, onFinish: (result?: FilterInfo) => void) => void;
}

const patrolFilterModule = 'Tellan_Project_Patrol_Inspection_Filter_For_Mobile';

/** The view that draws a tab, and whether the tab's own filter record counts. */
export function tabFace({ config, moduleCode }: TabItem): { name?: string; ownFilter: boolean } {
  if (config?.tabItemView) return { name: config.tabItemView, ownFilter: true };
  if (moduleCode === patrolFilterModule) return { name: 'PatrolInspectionTabItemView', ownFilter: false };
  return { ownFilter: true };
}

/** Keeps a filter on its tab, with the values that a list asks for. */
export function setFilter(tab: TabItem, result: FilterInfo): void {
  const values = FilterPaneView.convertFilterData(result);
  tab.filterInfo = Object.assign(result, { values, hasChange: Object.keys(values).length > 0 });
}

/** The filters of tabs, as they were made and as users have changed them, for choices that come late. */
export const filtersOf = (tabs: readonly TabItem[]): FilterInfo[] => {
  const filters = tabs.flatMap(({ config, filterInfo }) => [config?.filterInfo, filterInfo]);
  return [...new Set(filters)].filter((filter) => !!filter);
};

/** A pane is a copy of its filter, and knows nothing of choices that have come since it was opened. */
const withLateChoices = (result: FilterInfo, known?: FilterInfo): FilterInfo => ({
  ...result,
  groups: result.groups.map((group, index) => (group.items.length ? group : (known?.groups[index] ?? group))),
});

/** Opens the filter of a tab and calls back once it is confirmed; without a filter, at once. */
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

/** The sum of the numbers under a tab's badge keys. They lie in `badgeData`, or beside it when that is null. */
export function badgeCount(keys: string[] | undefined, data: Record<string, unknown>): number {
  const source = data.badgeData === null ? data : Object(data.badgeData);
  return (keys ?? []).reduce((sum, key) => sum + (Number.parseInt(String(source[key]), 10) || 0), 0);
}
