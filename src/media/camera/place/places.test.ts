/*
 * Checks how a choice of building, unit, floor and room grows and shrinks, and which columns, text
 * and record follow from it. The tests build rows with `room`, pass choices to the functions of
 * `places`, and compare labels through the `labels` helper.
 */
import { choosePlace, columnsOf, type PlaceChoice, type PlaceRow, placeRecord, placeText } from './places';

/**
 * Room 9 gives building 1 a second name, so the rows disagree about one and the same id.
 */
const room = (id: number, floorId: number, unitId: number) => ({
  buildingId: 1,
  buildingName: id === 9 ? '改名' : '1#楼',
  unitId,
  unitName: `${unitId}单元`,
  floorId,
  floorName: `${floorId}层`,
  id,
  name: `${id}室`,
  attribute: 'room',
});
const rows = [room(7, 3, 1), room(8, 4, 1), room(9, 5, 2)];
const labels = (choice: PlaceChoice, places: PlaceRow[] = rows) =>
  columnsOf(places, choice).map(({ entries }) => entries.map(({ label }) => label));

test('a place is chosen level by level, and deselecting one also clears the levels below it', () => {
  expect(columnsOf(rows, [])).toEqual([{ level: 0, entries: [{ value: 1, label: '1#楼' }] }]);
  const unit = choosePlace(choosePlace([], 0, 1), 1, 1);
  expect(labels(unit)).toEqual([['1#楼'], ['1单元', '2单元'], ['3层', '4层']]);
  const whole = choosePlace(choosePlace(unit, 2, 3), 3, 7);
  expect(placeText(rows, whole)).toBe('1#楼 1单元 3层 7室');
  expect(placeRecord(rows, whole)).toEqual(rows[0]);
  // Another unit keeps only what lies above it: floor 3 and room 7 belong to unit 1 and must not
  // survive.
  expect(choosePlace(whole, 1, 2)).toEqual([1, 2]);
  // Value 1 is already chosen at level 0, so it is deselected, and nothing lies above it to keep.
  expect(choosePlace(whole, 0, 1)).toEqual([]);
  // A place with two names in the rows is always shown with the first one.
  expect(placeText(rows, [1, 2, 5, 9])).toBe('1#楼 2单元 5层 9室');
  expect([placeText(rows, []), placeRecord(rows, []), columnsOf([], [])]).toEqual(['-', {}, []]);
});

test('a building without units continues with its floors', () => {
  // Without unit ids, level 1 has no entries, and `columnsOf` goes on to the floors instead of
  // stopping there.
  const places = [room(7, 3, 1), room(8, 4, 1)].map((row) => ({ ...row, unitId: undefined, unitName: undefined }));
  expect(labels([1], places)).toEqual([['1#楼'], ['3层', '4层']]);
  // Level 1 was never chosen, so the choice becomes [1, undefined, 4]. The gap keeps the floor at
  // index 2, where the row filter looks for it.
  const floor = choosePlace([1], 2, 4);
  expect(labels(floor, places)).toEqual([['1#楼'], ['3层', '4层'], ['8室']]);
  expect(placeText(places, choosePlace(floor, 3, 8))).toBe('1#楼 4层 8室');
  expect(choosePlace(floor, 0, 1)).toEqual([]);
});

test('a basement that belongs to no unit can be chosen under each of them', () => {
  const places = [...rows, { ...room(10, 6, 1), unitId: undefined, unitName: undefined }];
  // Floor 5 comes from room 9 in unit 2. Floor 6 has no unit, so the filter takes the chosen one
  // for it and it matches unit 1 as well.
  expect(labels([1, 2], places)).toEqual([['1#楼'], ['1单元', '2单元'], ['5层', '6层']]);
  expect(labels([1, 2, 6], places).at(-1)).toEqual(['10室']);
});
