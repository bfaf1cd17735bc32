/*
 * Checks how readings travel from a key press or a measuring device into an ItemInput and out
 * again through toRecord. Most tests drive ItemInput and CellFocus directly, without drawing
 * anything; the last one renders an AreaBlock, because the focus needs registered fields there.
 * The two tables cover the conversions of text and units on that path. The tests share one
 * standard, but each builds its own input, often with fewer check points.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ItemStandard } from '#/services/measurement';
import { AreaBlock } from './AreaBlock';
import { CellFocus } from './cellFocus';
import { readingIn } from './deviceReading';
import { ItemInput } from './ItemInput';
import { typedNumber } from './typedNumber';

const judgeType = { code: 'Tellan_Measurement_Judge_Type_Allowable_Deviation' };
/**
 * Both limits belong to the range, so -3 and 5 still pass, while 9 fails.
 */
const standard = { min: { value: -3, containBoundary: true }, max: { value: 5, containBoundary: true }, unit: 'mm' };
const floor: ItemStandard = { id: 707, judgeType, standard, checkPointCount: 20, groupNum: 4 };

// Fields subscribe with pointOf as their snapshot, so an unchanged point must remain the same
// object. Otherwise one key press would redraw all 50 * 20 = 1000 fields.
test('a key press changes only its own point and area', () => {
  const input = new ItemInput(floor, {});
  input.setAmount(50);
  // Collects the objects themselves, not copies, because the comparisons below are by identity.
  const everything = () =>
    input.areas.map(({ key }) => ({
      area: input.areaOf(key),
      points: Array.from({ length: 20 }, (_, place) => input.pointOf(key, place)),
    }));
  // Everything passes at first, so the single 9 set later is the only cause of the failed
  // verdicts.
  for (const { key } of input.areas) for (let place = 0; place < 20; place += 1) input.setReading(key, place, '1');
  const [list, before] = [input.areas, everything()];

  input.setReading(list[30]?.key ?? '', 7, '9');
  const after = everything();
  expect(input.areas).toBe(list);
  // Keeps the index of each area whose object was replaced; only index 30 may remain.
  expect(after.flatMap(({ area }, index) => (area === before[index]?.area ? [] : [index]))).toEqual([30]);
  const changed = after[30]?.points.flatMap((point, place) => (point === before[30]?.points[place] ? [] : [place]));
  expect(changed).toEqual([7]);
  expect([after[30]?.area.isOk, input.toRecord().isOk]).toEqual([false, false]);
});

test('reducing the number of areas removes the last ones, and removing an area removes its own readings', () => {
  const input = new ItemInput({ ...floor, checkPointCount: 1 }, {});
  input.setAmount(4);
  // Each reading equals the original position of its area, so the values show which areas are
  // left.
  for (const [index, { key }] of input.areas.entries()) input.setReading(key, 0, index);
  const readings = () =>
    input.toRecord().measurementRecords.map((area) => area.areaRecords?.[0]?.measureValues?.[0]?.value);
  input.remove(input.areas[1]?.key ?? '');
  expect(readings()).toEqual([0, 2, 3]);
  // Shrinking to 2 drops the area with the 3. Growing again must add an empty area, not bring the
  // old reading back.
  input.setAmount(2);
  input.setAmount(3);
  expect(readings()).toEqual([0, 2, undefined]);
});

// The standard asks for one point but two are stored, so pointCount is 2. The corrected first
// point passes, yet the stored 9 still fails the area.
test('readings of points that an earlier standard required are still shown, because they count', () => {
  const stored = ['1', '9'].map((value) => ({ measureValues: [{ index: 0, value }], isOk: value === '1' }));
  const input = new ItemInput({ ...floor, checkPointCount: 1 }, { measurementRecords: [{ areaRecords: stored }] });
  const key = input.areas[0]?.key ?? '';
  input.setReading(key, 0, '2');
  expect([input.pointCount, input.areaOf(key).isOk]).toEqual([2, false]);
});

test('correcting one area judges all areas again by the current standard', () => {
  const area = (value: string) => ({ areaRecords: [{ measureValues: [{ index: 0, value }], isOk: true }], isOk: true });
  const stored = { measurementRecords: [area('1'), area('2')], isOk: true };
  const input = new ItemInput({ ...floor, checkPointCount: 2 }, stored);
  // The stored verdict stands until a reading changes, although each area has only one of the two
  // points now required.
  expect(input.toRecord().isOk).toBe(true);
  const [first] = input.areas;
  for (const place of [0, 1]) input.setReading(first?.key ?? '', place, '3');
  // The first area now has both points and passes. The second has one of two, so its verdict is
  // open, and so is that of the whole item.
  expect(input.toRecord()).toMatchObject({ measurementRecords: [{ isOk: true }, { isOk: null }], isOk: null });
});

test('areas that were added automatically and signs without digits are not saved', () => {
  const input = new ItemInput({ ...floor, checkPointCount: 1 }, {});
  const [first] = input.areas;
  // An input starts with one area to type into, but it isn't saved while it is empty.
  expect(input.toRecord()).toMatchObject({ measurementRecords: [], isOk: null });
  input.setReading(first?.key ?? '', 0, '-');
  input.setDesignValue('-');
  expect(input.toRecord()).toMatchObject({ measurementRecords: [], designValues: [] });

  const focus = new CellFocus(input, 1);
  input.setReading(first?.key ?? '', 0, '-2');
  // No field is drawn here. The move still adds an area, because the last point is measured and no
  // area follows.
  focus.focusNext({ area: first?.key ?? '', point: 0 });
  expect(input.areas).toHaveLength(2);
  // An empty last field finishes the item.
  focus.focusNext({ area: input.areas[1]?.key ?? '', point: 0 });
  expect(input.areas).toHaveLength(2);
  expect(input.toRecord()).toMatchObject({ measurementRecords: [{ isOk: true }], isOk: true });
  // Areas that the user has added must be measured.
  input.setAmount(2);
  // The amount was already 2, but setting it makes the offered area a required one: it is now
  // saved although empty, and the item's verdict is open again.
  expect(input.toRecord()).toMatchObject({ measurementRecords: [{}, {}], isOk: null });
});

// The photos are matched by digest, since uploading changes the objectId. The photo that isn't
// uploaded yet keeps its place and its local id.
test('a photo that was uploaded while its item is open again is replaced by the uploaded version', () => {
  const photo = (objectId: string, digest = objectId) => ({ objectId, digest, name: 'a.jpg' });
  const files = [photo('local-1', 'wall'), photo('local-2', 'door')];
  const input = new ItemInput(floor, { files });
  input.replaceUploadedFiles([photo('ob-1', 'wall')]);
  expect(input.toRecord().files).toMatchObject([{ objectId: 'ob-1' }, { objectId: 'local-2' }]);
});

// Only decimals that are all zeros are cut: 0.012 m gives "12.0" and then "12" in mm, but "1.20"
// in cm. 0.04 ft is 12.192 mm, rounded to "12.2". An unknown device unit gives undefined for a
// length, while an item in degrees takes the value as it is.
test.each([
  ['mm', { value: 0.0123 }, '12.3'],
  ['mm', { value: 0.012 }, '12'],
  ['cm', { value: 0.0125 }, '1.25'],
  ['cm', { value: 0.012 }, '1.20'],
  ['μm', { value: 0.0000154 }, '15'],
  ['m', { value: 1.5 }, '1.5'],
  ['mm', { value: 12, unit: 'mm' }, '12'],
  ['cm', { value: 12, unit: 'mm' }, '1.20'],
  ['毫米', { value: 0.5, unit: 'in' }, '12.7'],
  ['mm', { value: 0.04, unit: 'ft' }, '12.2'],
  ['mm', { value: 2.5, unit: '毫米' }, '2.5'],
  ['mm', { value: 1, unit: `'2"` }, undefined],
  ['°', { value: 1.5, unit: '°' }, '1.5'],
])('for an item in %s, the device reading %p becomes %p', (unit, reading, text) => {
  expect(readingIn(unit, reading)).toBe(text);
});

// Undefined means that the entry is refused and the field keeps its former text. A lone sign and
// an empty text are accepted, because the user passes through them while typing or deleting.
test.each([
  ['-3.5', '-3.5'],
  ['3,5', '3.5'],
  ['３。５', '3.5'],
  ['−2', '-2'],
  ['-', '-'],
  ['1.5a', undefined],
  ['1.2.3', undefined],
  ['', ''],
])('the text %p is read as %p', (text, taken) => {
  expect(typedNumber(text)).toBe(taken);
});

test('a connected device fills the focused field and the following ones, however fast it measures', async () => {
  const input = new ItemInput({ ...floor, checkPointCount: 3 }, {});
  const focus = new CellFocus(input, 1);
  const [area] = input.areas;
  await render(<AreaBlock input={input} focus={focus} areaKey={area?.key ?? ''} index={0} />);
  const cells = ['测区1 1', '测区1 2', '测区1 3'].map((name) => screen.getByLabelText(name));
  // All values arrive within one act, so the current place must move on without waiting for a
  // redraw.
  const measure = (...values: number[]) =>
    act(async () => {
      for (const value of values) focus.enterReading({ value });
    });

  // No field is current yet, so this reading is dropped.
  await measure(0.002);
  await fireEvent(cells[1] as never, 'focus');
  await measure(0.008, 0.009);
  expect(cells.map(({ props }) => props.value)).toEqual(['', '8', '9']);
  await fireEvent(cells[0] as never, 'focus');
  // The blur clears the current place, so the 0.001 m that follows must not appear as "1".
  await fireEvent(cells[0] as never, 'blur');
  await measure(0.001);
  expect(cells[0]?.props.value).toBe('');
});
