/*
 * Checks how a choice of building, unit, floor and room grows, is taken back and turns into a text
 * and a record.
 */
import { choosePlace, columnsOf, placeRecord, placeText } from './places';

/**
 * Room 9 gives building 1 a second name; the expected columns keep the first.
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

test('a place is chosen from level to level, and taken back with what is below it', () => {
  expect(columnsOf(rows, [])).toEqual([[{ value: 1, label: '1#楼' }]]);
  const unit = choosePlace(choosePlace([], 0, 1), 1, 1);
  // Floor 5 is missing because its only room stands in unit 2.
  expect(columnsOf(rows, unit).map((column) => column.map(({ label }) => label))).toEqual([
    ['1#楼'],
    ['1单元', '2单元'],
    ['3层', '4层'],
  ]);
  const whole = choosePlace(choosePlace(unit, 2, 3), 3, 7);
  expect(placeText(rows, whole)).toBe('1#楼 1单元 3层 7室');
  expect(placeRecord(rows, whole)).toEqual(rows[0]);
  // A new unit drops floor and room; the same building again drops everything.
  expect(choosePlace(whole, 1, 2)).toEqual([1, 2]);
  expect(choosePlace(whole, 0, 1)).toEqual([]);
  expect([placeText(rows, []), placeRecord(rows, []), columnsOf([], [])]).toEqual(['-', {}, []]);
});
