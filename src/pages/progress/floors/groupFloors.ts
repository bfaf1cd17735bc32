/*
 * Turns the flat floor rows of the server into buildings, and buildings into sections, with the
 * counts that the pages and drawings need. Rows are grouped by building first and the finished
 * buildings by section after that, so both levels share one grouping helper. The functions are
 * generic in the row type, so extra fields such as a colour survive the grouping.
 */
import { TYPE_GRAPHIC_PROGRESS_INSPECTION } from '#/core/constants';
import type { Id } from '#/core/ids';
import type { FloorProgressRow } from '#/services/progress';

/**
 * The code of the third entry is the finished state, so the order of that constant matters here.
 */
const [, , { code: FINISHED }] = TYPE_GRAPHIC_PROGRESS_INSPECTION;

export const isFinished = ({ state }: { state?: string }): boolean => state === FINISHED;

export interface Building<Floor extends FloorProgressRow = FloorProgressRow> {
  id: Id;
  name: string;
  segmentId: Id;
  /** In the server's order, from the top down. */
  floors: Floor[];
  total: number;
  completed: number;
  undergroundFloor: number;
  undergroundCompleted: number;
}

export interface Segment<Floor extends FloorProgressRow = FloorProgressRow> {
  id: Id;
  name: string;
  children: Building<Floor>[];
  /** The number of floors of the highest building, in total and above ground. */
  maxFloor: number;
  maxAbove: number;
}

/** Numeric ids are sorted, whatever the order of the rows. Other ids keep their order. */
function groupBy<Item>(items: readonly Item[], idOf: (item: Item) => Id): Item[][] {
  // A plain object on purpose: JavaScript lists integer keys in ascending order before all others,
  // which sorts 12 and 2 into 2, 12. A Map would keep the order of the rows.
  const groups: Record<string, Item[]> = {};
  for (const item of items) {
    const id = String(idOf(item));
    groups[id] ??= [];
    groups[id].push(item);
  }
  return Object.values(groups);
}

export const isUnderground = ({ floorProperty }: FloorProgressRow): boolean =>
  floorProperty === 'Tellan_Project_Floor_Property_Underground';

export const groupStageSummaryByBuilding = <Floor extends FloorProgressRow>(
  rows: readonly Floor[],
): Building<Floor>[] =>
  groupBy(rows, ({ buildingId }) => buildingId).flatMap((floors) => {
    const [first] = floors;
    // A group has at least one row, so this check only tells the type checker that first exists.
    if (!first) return [];
    const underground = floors.filter(isUnderground);
    return {
      id: first.buildingId,
      name: first.buildingName ?? '',
      segmentId: first.segmentId,
      floors,
      total: floors.length,
      completed: floors.filter(isFinished).length,
      undergroundFloor: underground.length,
      undergroundCompleted: underground.filter(isFinished).length,
    };
  });

/**
 * The 0 keeps an empty list from giving -Infinity.
 */
const most = (counts: number[]) => Math.max(0, ...counts);

/**
 * A building goes as a whole to the section of its first row, even if later rows name another one.
 */
export const groupStageSummaryBySegment = <Floor extends FloorProgressRow>(rows: readonly Floor[]): Segment<Floor>[] =>
  groupBy(groupStageSummaryByBuilding(rows), ({ segmentId }) => segmentId).map((children) => {
    // Taken from the building and not from the group key, which is a string, so that a numeric id
    // stays a number.
    const id = children[0]?.segmentId ?? '';
    return {
      id,
      name: rows.find(({ segmentId }) => segmentId === id)?.segmentName ?? '',
      children,
      maxFloor: most(children.map(({ total }) => total)),
      maxAbove: most(children.map(({ total, undergroundFloor }) => total - undergroundFloor)),
    };
  });

/** For example "27F/-3F". */
export const floorCounts = ({ total, undergroundFloor }: Building): string =>
  `${total - undergroundFloor}F${undergroundFloor ? `/-${undergroundFloor}F` : ''}`;
