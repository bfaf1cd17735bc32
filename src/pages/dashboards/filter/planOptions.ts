/*
 * Builds the options of the plan filter, all but the days from one lazily loaded set of choices.
 * An option turns the loaded choices and the current values into groups to press, where stages
 * depend on the chosen projects and segments on the chosen projects and stages. When a pane is
 * confirmed, its selection is merged over the earlier values, and then the stage and segment ids
 * that no longer fit are dropped. An empty selection means no restriction throughout.
 */
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { daysOption } from '#/records/lists/filterOptions';
import { choice, group } from '#/records/lists/listFilter';
import { type PlanChoices, statisticPlanTasksFilter } from '#/services/dashboards/internalPlans';
import type { FilterOption } from '#/widgets/filter/FilterOptionListView';
import { type FilterGroup, FilterPaneView, type FilterValues } from '#/widgets/filter/FilterPaneView';

/**
 * Ids become strings here and in the comparisons, so a stored '1' still matches an offered 1. A
 * key without a value gives an empty list.
 */
const chosen = (values: FilterValues, key: string) => ((values[key] as Id[] | undefined) ?? []).map(String);

const items = (values: FilterValues, key: string, all: readonly { name: string; value: Id }[], parentName?: string) =>
  all.map(({ name, value }) =>
    choice(name, value, { parentName, selected: chosen(values, key).includes(String(value)) }),
  );

/**
 * With nothing chosen, every value passes. So all stages are offered until a project is picked,
 * and afterwards only those of the picked ones.
 */
const isAmong = (values: FilterValues, key: string, value: Id) =>
  !chosen(values, key).length || chosen(values, key).includes(String(value));

const named = (all: readonly { id: Id; name: string }[] = []) => all.map(({ id, name }) => ({ name, value: id }));

/** Removes stages and segments that don't belong to a chosen project or stage any more. */
function withoutObsolete(values: FilterValues, { projects = [] }: PlanChoices): FilterValues {
  // Keeps the chosen ids in their order and in their original type, since only the comparison is
  // loose.
  const kept = (key: string, offered: readonly { id: Id }[]) =>
    ((values[key] as Id[] | undefined) ?? []).filter((chosenId) => offered.some(({ id }) => sameId(id, chosenId)));
  const stages = projects
    .filter(({ name }) => isAmong(values, 'projectNames', name))
    .flatMap((project) => project.stages ?? []);
  // The stages must be settled first, because the segments below are looked up through the stages
  // that remain. For example, changing the project from 云栖湖 to 滨江 offers only stage 2, so stage 1
  // is dropped. No stage is then chosen, segment 21 is offered, and segment 11 is dropped as well.
  const projectIds = kept('projectIds', stages);
  const segments = stages
    .filter(({ id }) => isAmong({ projectIds }, 'projectIds', id))
    .flatMap((stage) => stage.segments ?? []);
  return { projectIds, segmentIds: kept('segmentIds', segments) };
}

/** The filters of plans. They share their choices, which are loaded only once. */
export function planOptions() {
  // Belongs to one call of planOptions, so the options of that call share it, and another call
  // loads afresh.
  let running: Promise<PlanChoices> | undefined;
  const load = () => {
    running ??= statisticPlanTasksFilter().catch((error: unknown) => {
      // Lets the next press try again.
      running = undefined;
      // Thrown again so that the caller waiting for the choices learns of the failure.
      throw error;
    });
    return running;
  };
  const option = (
    title: string,
    key: string,
    groupsOf: (values: FilterValues, choices: PlanChoices) => FilterGroup[],
  ): FilterOption => ({
    title: t(title),
    keys: [key],
    load,
    groupsOf: (values, choices) => groupsOf(values, (choices as PlanChoices | undefined) ?? {}),
    convert: (pane, values, choices) => {
      // The empty list comes first, so a pane in which nothing is selected clears the key instead
      // of leaving the old values.
      const now = { [key]: [], ...FilterPaneView.convertFilterData(pane) };
      // The new selection must overwrite the old values before the check, or stages would be
      // checked against the former projects. Without loaded choices nothing counts as offered, and
      // both id lists come out empty.
      return { ...now, ...withoutObsolete({ ...values, ...now }, (choices as PlanChoices | undefined) ?? {}) };
    },
  });
  return {
    days: daysOption(t('时间')),
    projects: option('项目', 'projectNames', (values, { projects = [] }) => [
      group(
        '项目',
        'projectNames',
        ...items(
          values,
          'projectNames',
          projects.map(({ name }) => ({ name, value: name })),
        ),
      ),
    ]),
    stages: option('分期', 'projectIds', (values, { projects = [] }) =>
      projects
        .filter(({ name }) => isAmong(values, 'projectNames', name))
        .map(({ name, stages }) => group(name, 'projectIds', ...items(values, 'projectIds', named(stages), name))),
    ),
    segments: option('标段', 'segmentIds', (values, { projects = [] }) =>
      projects
        .filter(({ name }) => isAmong(values, 'projectNames', name))
        .flatMap(({ name, stages = [] }) =>
          stages
            .filter(({ id }) => isAmong(values, 'projectIds', id))
            .map((stage) =>
              group(`${name} ${stage.name}`, 'segmentIds', ...items(values, 'segmentIds', named(stage.segments))),
            ),
        ),
    ),
    departments: option('部门', 'responsibleDepts', (values, { responsibleDepts }) => [
      group('部门', 'responsibleDepts', ...items(values, 'responsibleDepts', named(responsibleDepts))),
    ]),
    states: option('状态', 'status', (values, { status = [] }) => [
      group(
        '状态',
        'status',
        ...items(
          values,
          'status',
          status.map(({ code, name }) => ({ name, value: code })),
        ),
      ),
    ]),
    star: option('星标', 'star', (values) => [
      group('星标', 'star', ...items(values, 'star', [{ name: t('星标节点'), value: 'true' }])),
    ]),
  };
}
