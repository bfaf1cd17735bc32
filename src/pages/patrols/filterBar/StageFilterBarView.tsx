import type { ComponentProps } from 'react';
import { FilterBarBaseView, type FilterBarProps } from '#/widgets/filter/FilterBarBaseView';
import { dateOption, floorOption, recorderOption, stageOption } from './options';

type Cells = ComponentProps<typeof FilterBarBaseView>['cells'];

const wide = { flex: 1, minWidth: 100 };

const cells = [
  { option: dateOption, layoutStyle: wide, filterProps: { noCancel: true, filterType: 'dropDown' } },
  { option: stageOption, layoutStyle: wide, filterProps: { noCancel: true, filterType: 'leftDrawer' } },
  { option: floorOption, layoutStyle: wide, filterProps: { noCancel: true, filterType: 'leftDrawer' } },
  {
    option: recorderOption,
    layoutStyle: { flex: 1, minWidth: 60 },
    filterProps: { noCancel: true },
    icon: 'icon_navigation_filter',
  },
] as Cells;

const newestFirst = { sort: 'createTime,desc' };

/** Filters a list by day, stage, floor, recorder and state. */
export const StageFilterBarView = (props: FilterBarProps) => (
  <FilterBarBaseView {...props} cells={cells} start={newestFirst} />
);
