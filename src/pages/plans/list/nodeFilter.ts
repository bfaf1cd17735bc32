/*
 * Builds the filter choices for plan nodes, extends them as nodes load, and tests a node against
 * the chosen values. The group keys tie these steps together: isFilterValidItem reads the values
 * under the names given here, so a key must change in both places.
 */
import { toDate } from '#/core/date';
import { t } from '#/core/i18n';
import { choice, filterOf, group } from '#/records/lists/listFilter';
import type { ExecuteState, PlanNode } from '#/services/plans';
import { type FilterGroup, type FilterInfo, FilterPaneView, type FilterValues } from '#/widgets/filter/FilterPaneView';
import { getStatusText } from '../node/states';

/**
 * Offered in this order whether or not a loaded node has the state, unlike levels and persons.
 */
const states: ExecuteState[] = [
  'NOT_STARTED',
  'ON_SCHEDULE_START',
  'ON_SCHEDULE_FINISH',
  'DELAY_FINISH',
  'DELAY_UNFINISH',
];

/**
 * Keeps the order of first appearance and drops missing values: A, none, A, B gives A, B.
 */
const valuesOf = (nodes: readonly PlanNode[], key: 'nodeLevel' | 'responsibleUserName') =>
  [...new Set(nodes.map((node) => node[key] ?? ''))].filter(Boolean);

/**
 * The group key joins both names, as in "actualStartDate,actualEndDate", while `keys` keeps them
 * apart for the two ends of the range.
 */
const days = (name: string, ...keys: [from: string, until: string]): FilterGroup =>
  group(name, `${keys}`, {
    name: t('时间范围'),
    keys,
    items: [
      { value: null, showName: t('开始时间') },
      { value: null, showName: t('结束时间') },
    ],
  });

/** The choices of the filter tab for these nodes. */
export const loadFilterData = (nodes: readonly PlanNode[]): FilterInfo =>
  filterOf(
    group('节点级别', 'nodeLevelFilters', ...valuesOf(nodes, 'nodeLevel').map((level) => choice(level, level))),
    days('实际时间', 'actualStartDate', 'actualEndDate'),
    days('计划时间', 'plannedStartDate', 'plannedEndDate'),
    {
      ...group(
        '责任人',
        'responsibleUserNameFilters',
        ...valuesOf(nodes, 'responsibleUserName').map((name) => choice(name, name)),
      ),
      groupType: FilterPaneView.GROUP_TYPE.expandable,
    },
    group('状态', 'executeStateForProjectFilters', ...states.map((state) => choice(getStatusText(state), state))),
  );

/** Adds the choices of newly loaded nodes, and keeps what the user has selected. */
export function addChoices(filter: FilterInfo, nodes: readonly PlanNode[]): void {
  const { groups } = loadFilterData(nodes);
  for (const one of filter.groups) {
    // States and date fields are the same in every build, so their values, including null, are
    // already in this set and are not added twice.
    const offered = new Set(one.items.map(({ value }) => value));
    const later = groups.find(({ key }) => key === one.key)?.items ?? [];
    // The old choice objects stay first and unchanged, which preserves their selection. Choices
    // whose nodes have gone also remain.
    one.items = [...one.items, ...later.filter(({ value }) => !offered.has(value))];
  }
}

const DAY = 86_400_000;

/** The start of a chosen day or, with `span`, the last moment of that many days. */
function toBound(value: unknown, span = 0): number | undefined {
  const day = toDate((Array.isArray(value) ? value[0] : value) as number | undefined);
  // Local midnight plus the span less one millisecond: a span of 1 adds 86,399,999 ms and ends at
  // 23:59:59.999 on a 24-hour day. An empty choice gives undefined, an open end.
  return day ? day.setHours(0, 0, 0, 0) + (span && span * DAY - 1) : undefined;
}

/** Whether one of the dates lies in the range. A node without dates lies in none. */
function isWithin(dates: (number | undefined)[], from: unknown, until: unknown): boolean {
  const [first, last] = [toBound(from), toBound(until, 1)];
  // Must come before the date test, or nodes without dates would vanish when no range is chosen.
  if (first === undefined && last === undefined) return true;
  // An open end is replaced by the date itself, so that comparison holds. With only a start of 6
  // January, a date on 5 January at 18:00 fails.
  return dates.some((date) => !!date && date >= (first ?? date) && date <= (last ?? date));
}

/**
 * No selection means no condition. Once something is selected, a node without that value fails.
 */
const isChosen = (chosen: unknown, value: unknown) =>
  !Array.isArray(chosen) || !chosen.length || chosen.includes(value);

/**
 * All five conditions must hold. A range looks at the two dates, not at the time between them: a
 * node started on the 5th and finished on the 20th fails for the 10th to the 15th, but passes for
 * the 10th to the 25th.
 */
export const isFilterValidItem = (node: PlanNode, filter: FilterValues): boolean =>
  isChosen(filter.nodeLevelFilters, node.nodeLevel) &&
  isWithin([node.actualStartDate, node.actualEndDate], filter.actualStartDate, filter.actualEndDate) &&
  isWithin([node.plannedStartDate, node.plannedEndDate], filter.plannedStartDate, filter.plannedEndDate) &&
  isChosen(filter.responsibleUserNameFilters, node.responsibleUserName) &&
  isChosen(filter.executeStateForProjectFilters, node.executeStateForProject);
