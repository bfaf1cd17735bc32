/*
 * Builds two filter bars for the progress summaries, one with an inspection type and one with a
 * stage and a building. Each option loads its entries, turns them into groups that mark the
 * current choice, and offers the first entry as the initial one. The cells are built once at
 * module level, so both bars pass the same arrays on each render.
 */
import type { ComponentProps } from 'react';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { hasChosen } from '#/records/lists/filterOptions';
import { type Building, getPmbasicBuildings } from '#/services/buildings';
import { type Stage, statisticGraphicProgressInspectionTypes } from '#/services/progress';
import { FilterBarBaseView, type FilterBarProps } from '#/widgets/filter/FilterBarBaseView';
import type { FilterOption } from '#/widgets/filter/FilterOptionListView';
import { type FilterGroup, FilterPaneView, type FilterValues } from '#/widgets/filter/FilterPaneView';
import { inspectionTypeGroups, isStage } from '../floors/inspectionTypes';

type Cells = ComponentProps<typeof FilterBarBaseView>['cells'];

/** Selects the first entry, so that the page shows data at once. */
const firstOf = (groups: FilterGroup[]): FilterValues | undefined => {
  // Neither a missing group nor an empty one throws here, since both leave item undefined.
  const [item] = groups[0]?.items ?? [];
  if (!item) return undefined;
  // The mark is set on the entry inside groups, so it has to come before the conversion, which
  // receives the same groups.
  item.selected = true;
  return FilterPaneView.convertFilterData({ groups });
};

const inspectionTypeOption: FilterOption<Stage[]> = {
  title: t('检查阶段'),
  keys: ['inspectionTypeId', 'inspectionTypeName'],
  load: statisticGraphicProgressInspectionTypes,
  groupsOf: inspectionTypeGroups,
  // Empty values are passed because no choice exists yet at this point.
  initfirst: (all) => firstOf(inspectionTypeGroups({}, all)),
};

/** A filter group of the top-level entries. */
const topGroup = (key: string, name: string) => (values: FilterValues, all?: readonly Pick<Stage, 'id' | 'name'>[]) => [
  {
    key,
    name,
    items: (all ?? [])
      .filter((one) => isStage(one))
      .map((one) => ({ name: one.name, value: one.id, selected: hasChosen(values, key, one.id) })),
  },
];

/**
 * The key is used twice: it names the group, and it is where hasChosen looks up the current
 * choice. It therefore has to match the entry in keys below.
 */
const stageGroups = topGroup('inspectionStageId', t('请选择施工阶段'));
const stageOption: FilterOption<Stage[]> = {
  title: t('检查阶段'),
  keys: ['inspectionStageId'],
  load: statisticGraphicProgressInspectionTypes,
  groupsOf: stageGroups,
  initfirst: (all) => firstOf(stageGroups({}, all)),
};

/**
 * Buildings go through the same isStage filter as stages, so a building that fails that test is
 * not offered.
 */
const buildingGroups = topGroup('buildingId', t('请选择单体'));
const buildingOption: FilterOption<Building[]> = {
  title: t('单体'),
  keys: ['buildingId'],
  // The project is read at each load rather than once for the module, so a later load uses the
  // project stored by then.
  load: () => getPmbasicBuildings(storage.loadProject()),
  groupsOf: buildingGroups,
  initfirst: (all) => firstOf(buildingGroups({}, all)),
};

const single = { singleSelect: true, filterProps: { noCancel: true } };
/**
 * The cast is needed because the options differ in the type of entry they load.
 */
const typeCells = [{ option: inspectionTypeOption, ...single }] as Cells;
const buildingCells = [
  { option: stageOption, ...single },
  { option: buildingOption, ...single },
] as Cells;

export const GraphicProgressStageSummaryFilterView = (props: FilterBarProps) => (
  <FilterBarBaseView {...props} cells={typeCells} />
);

export const GraphicProgressBuildingSummaryFilterView = (props: FilterBarProps) => (
  <FilterBarBaseView {...props} cells={buildingCells} />
);
