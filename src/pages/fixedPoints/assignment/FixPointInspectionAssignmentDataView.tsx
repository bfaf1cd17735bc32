/*
 * Shows the tasks in a list with a title for each day and a tick box on each card. The ticks
 * belong to the caller: a card only reads its own state and toggles it.
 */
import { formatUnixtimestamp } from '#/core/constants';
import type { FixPointTask } from '#/services/fixedPoints';
import { RecordList } from '#/widgets/lists/RecordList';
import type { Records } from '#/widgets/lists/useRecords';
import type { Ticks } from '#/widgets/lists/useTicks';
import { FixPointInspectionListAssignmentCell } from './FixPointInspectionListAssignmentCell';

/**
 * Cuts the formatted time to ten characters: '2024-03-05 08:30' would become '2024-03-05', so the
 * time of day doesn't split a group.
 */
const dayOf = ({ updateTime }: FixPointTask) => formatUnixtimestamp(updateTime).slice(0, 10);

/** The tasks that can be handed over, by day. */
export const FixPointInspectionAssignmentDataView = ({
  list,
  ticks,
}: {
  list: Records<FixPointTask>;
  ticks: Ticks<FixPointTask>;
}) => (
  <RecordList
    list={list}
    titleOf={dayOf}
    cardWidth={380}
    renderRow={({ item }) => (
      <FixPointInspectionListAssignmentCell item={item} checked={ticks.has(item)} onCheck={() => ticks.toggle(item)} />
    )}
  />
);
