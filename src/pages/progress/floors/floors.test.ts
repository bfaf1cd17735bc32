/*
 * Checks the grouping of floor rows and the colours of the types of work on small hand-made lists.
 * The floor helper fills in section 1 and builds the floor id from building and name, so each test
 * states only what differs. The expected values depend on the order in which JavaScript lists
 * object keys.
 */
import type { FloorProgressRow } from '#/services/progress';
import { floorCounts, groupStageSummaryBySegment } from './groupFloors';
import { assignInspectionTypeColours, colourFloors, legendOf } from './typeColours';

const floor = (buildingId: number | string, name: string, more: Partial<FloorProgressRow> = {}): FloorProgressRow => ({
  segmentId: 1,
  buildingId,
  buildingName: `${buildingId}号楼`,
  floorId: `${buildingId} ${name}`,
  floorName: name,
  ...more,
});
const done = { state: 'FINISHED' };
const underground = { floorProperty: 'Tellan_Project_Floor_Property_Underground' };

test('floors are grouped by building and section, with the number of finished ones above and below ground', () => {
  // The row of section 7 comes first on purpose: the result must still begin with section 1.
  const [first, second] = groupStageSummaryBySegment([
    floor('东楼', '1层', { segmentId: 7 }),
    floor(12, '2层'),
    floor(12, '1层', done),
    floor(12, '-1层', { ...done, ...underground }),
    floor(2, '1层', done),
  ]);
  // Numeric ids are sorted, whatever the order of the reply.
  expect(first?.children.map(({ id }) => id)).toEqual([2, 12]);
  // Building 12 has three rows, one of them underground, so maxFloor is 3 and maxAbove is 3 - 1 =
  // 2.
  expect(first).toMatchObject({ id: 1, maxFloor: 3, maxAbove: 2 });
  expect(first?.children[1]).toMatchObject({ total: 3, completed: 2, undergroundFloor: 1, undergroundCompleted: 1 });
  expect(first?.children.map(floorCounts)).toEqual(['1F', '2F/-1F']);
  expect(second?.children.map(({ name }) => name)).toEqual(['东楼号楼']);
});

test('each type of work has its own colour, even if the list does not contain it', () => {
  const colours = assignInspectionTypeColours([
    { id: 1, name: '主体结构' },
    { id: 13, name: '防水', parentId: 1 },
    { id: 11, name: '主体', parentId: 1 },
    { id: 12, name: '砌体', parentId: 1 },
  ]);
  // Type 1 is a parent and gets no colour. Type 13 comes before 12 in the list, so it takes the
  // second colour and 12 the third.
  expect(Object.entries(colours).map(([id, { color }]) => [id, color])).toEqual([
    ['11', '#3EA8F4'],
    ['12', '#FCCB3C'],
    ['13', '#5CAFE1'],
  ]);
  const floors = colourFloors(
    [
      floor(1, '4层', { inspectionTypeId: 99, inspectionTypeName: '幕墙' }),
      floor(1, '3层', { inspectionTypeId: 12, inspectionTypeName: '砌体' }),
      floor(1, '2层', { inspectionTypeId: '11', inspectionTypeName: '主体' }),
      floor(1, '1层'),
    ],
    colours,
  );
  // Type 99 is not in the list and starts at the first colour, the one 主体 has. The text id '11'
  // finds the numeric 11, because the keys are strings.
  expect(floors.map(({ color }) => color?.color)).toEqual(['#3EA8F4', '#FCCB3C', '#3EA8F4', undefined]);
  expect(legendOf(floors).map(({ name }) => name)).toEqual(['主体', '砌体', '幕墙']);
});
