/*
 * Checks how readings turn into verdicts for a point, an area, an item, a bill and a flat list of
 * keyed readings, and how averages and ranges are shown. Small builders make the input: range()
 * and standard() say what is allowed, point() and keyed() hold readings. measure() runs judgePoint
 * on each point and hands the results to judgeArea. A verdict has three values, and the tables
 * keep null (no verdict) strictly apart from false.
 */
import type { CheckPoint, ItemStandard, MeasureArea, Range, Verdict } from '#/services/measurement';
import { averageText, judgeArea, judgeBill, judgeItem, judgePoint, MeasurementJudge, rangeText, readingsOf } from '.';

type Value = number | string | null;

/** Parses a range like "[-3,5]". Square brackets include the limit, round ones exclude it. */
const range = (text: string): Range => {
  // A text that doesn't match gives a range without limits, not an error. The lower limit stays
  // text while the upper one becomes a number, so limits are tested in both forms.
  const [, open, min, max, close] = /^([[(])(.*),(.*)([\])])$/.exec(text) ?? [];
  // An empty side is left out: "[,5]" has only max and "[,]" becomes {}. The check is made on the
  // text, where "0" counts as given.
  return {
    ...(min && { min: { value: min, containBoundary: open === '[' } }),
    ...(max && { max: { value: Number(max), containBoundary: close === ']' } }),
  };
};

/**
 * Without limits the standard is null, which isn't the same as the empty range "[,]". Fields in
 * "more" replace whole fields, so a changed judgeType has to repeat its code.
 */
const standard = (type: string, limits?: string, more: Partial<ItemStandard> = {}): ItemStandard => ({
  id: 701,
  standard: limits === undefined ? null : range(limits),
  judgeType: { code: `Tellan_Measurement_Judge_Type_${type}` },
  checkPointCount: 1,
  ...more,
});

const point = (...values: Value[]): CheckPoint => ({ measureValues: values.map((value, index) => ({ index, value })) });

/** Judges as the page does: first each point, then its area. */
const measure = (item: ItemStandard, points: (Value | Value[])[], design: Value = null): MeasureArea =>
  judgeArea({ areaRecords: points.map((one) => judgePoint(point(...[one].flat()), item, design)) }, item, design);

/**
 * One character per point: "!" burst, "?" no verdict, "+" passed, "-" failed. Burst is checked
 * first, so it hides the plain failure.
 */
const marks = ({ areaRecords = [] }: MeasureArea) =>
  areaRecords.map(({ isOk, isBurstPoint }) => (isBurstPoint ? '!' : isOk === null ? '?' : isOk ? '+' : '-')).join('');

/**
 * Names and texts are matched by position, so both lists need the same order.
 */
const [deviation, average, extremum, spread, yesNo] = [
  'Allowable_Deviation',
  'Allowable_Deviation_Design_Avg',
  'Extremum',
  'Range',
  'Boolean',
];

// An inner array holds several readings of one point. For example, 100.3, 100 and 100 average
// 100.1, which is 0.1 from the design value and still on the limit; with 100.4 the distance is
// about 0.133 and fails.
test.each<[string, string, string | undefined, (Value | Value[])[], Value, Verdict]>([
  ['on the lower limit', deviation, '[-3,5]', [-3], null, true],
  ['on the upper limit', deviation, '[-3,5]', ['5'], null, true],
  ['just below', deviation, '[-3,5]', [-3.1], null, false],
  ['just above', deviation, '[-3,5]', ['5.01'], null, false],
  ['on a limit that is outside', deviation, '(-3,5)', [-3], null, false],
  ['only an upper limit: to both sides', deviation, '[,5]', [-5], null, true],
  ['beyond it on the other side', deviation, '[,5]', [-5.5], null, false],
  ['on it, where it is outside', deviation, '[,5)', [-5], null, false],
  ['only a lower limit', deviation, '(0,]', [0.1], null, true],
  ['on it', deviation, '(0,]', [0], null, false],
  ['no limits', deviation, '[,]', [2], null, null],
  ['no standard', deviation, undefined, [2], null, null],
  ['no reading', deviation, '[-3,5]', [''], null, null],
  ['a minus sign alone', deviation, '[-3,5]', ['-'], null, null],
  ['a minus sign as design value', average, '[-5,8]', [[100, 100, 100]], '-', null],
  ['a number with a tail', deviation, '[-3,5]', ['1.5abc'], null, true],
  ['an average on the limit', average, '[-5,0.1]', [[100.3, 100, '100']], 100, true],
  ['an average beyond it', average, '[-5,0.1]', [[100.4, 100, 100]], 100, false],
  ['an average without its third reading', average, '[-5,8]', [[100, 100, '']], 100, null],
  ['an average without a design value', average, '[-5,8]', [[100, 100, 100]], '', null],
  ['a design value of 0', average, '[-5,8]', [[1, 2, 3]], 0, true],
  ['the largest reading, of either sign', extremum, '[0,8]', [-9], null, false],
  ['the largest reading on the limit', extremum, '[0,8]', [-8], null, true],
  ['no range: only 0', extremum, undefined, [0], null, true],
  ['no range: all else', extremum, undefined, [1], null, false],
  ['yes', yesNo, undefined, [0], null, true],
  ['no', yesNo, undefined, ['1'], null, false],
  ['neither', yesNo, undefined, [null], null, null],
  ['an unknown way of judging', 'Guess', '[-3,5]', [1], null, null],
])('a reading: %s', (_name, type, limits, points, design, verdict) => {
  expect(measure(standard(type, limits), points, design).isOk).toBe(verdict);
});

test('deviations from a design value are compared with the limits without binary rounding errors', () => {
  const item = standard(deviation, '[0.1,0.3)', {
    judgeType: { ...standard(deviation).judgeType, hasDesignValue: true },
  });
  // In binary arithmetic 0.3 - 0.2 is 0.09999999999999998, which would fall just below the
  // included limit of 0.1.
  expect(measure(item, [0.3], 0.2).isOk).toBe(true);
  expect(measure(item, [3000.3], '3000').isOk).toBe(false);
  // 0.2 would itself be within the range, but without a design value there is no deviation to
  // judge.
  expect(measure(item, [0.2], null).isOk).toBeNull();
});

test('readings on both sides of the design value keep their full distance', () => {
  const item = standard(spread, '[0,5]', {
    judgeType: { ...standard(spread).judgeType, hasDesignValue: true },
    checkPointCount: 2,
  });
  // The deviations are -3 and 3, so the spread is 6 and exceeds 5. Without their signs both would
  // be 3, and the spread of 0 would pass.
  expect(measure(item, [97, 103], 100).isOk).toBe(false);
});

// Two readings give no average. The decimals grow with those of the readings: whole numbers show
// two, as in 347 / 3 = 115.67, two decimals show three, and three show four.
test.each([
  [['130', '130'], '--'],
  [['115', '116', '116'], '115.67'],
  [['130', '130', '130.01'], '130.003'],
  [['3.012', '3.013', '3.013'], '3.0127'],
])('the average of %j is shown as %s', (readings, text) => expect(averageText(readings)).toBe(text));

test('if one reading of a pair is missing, the pair is judged by the other', () => {
  // The inner array makes these two readings of one point. Without it they would be two points.
  expect(measure(standard(spread, '[0,5]'), [[3, '']]).isOk).toBe(true);
});

// A failed point doesn't decide the area while another point is missing. In a spread, all points
// of a group share one result: 1, 2, 7 differ by 6 and fail, but 6 is within the burst range up to
// 8, so they show "-". Five points in two groups are split 3 and 2; a split of 2 and 3 would put 1
// and 9 together and fail.
test.each<[string, ItemStandard, Value[], Verdict, string]>([
  ['nothing measured', standard(deviation, '[0,5]', { checkPointCount: 2 }), [], null, ''],
  ['a point missing', standard(deviation, '[0,5]', { checkPointCount: 3 }), [1, '', 9], null, '+?-'],
  ['one point fails', standard(deviation, '[0,5]', { checkPointCount: 2 }), [1, 9], false, '+-'],
  [
    'a burst point beyond the looser range',
    standard(deviation, '[0,5]', { burstPointStandard: range('[0,9]'), checkPointCount: 3 }),
    [5, 9, 9.1],
    false,
    '+-!',
  ],
  [
    'a cleared point never bursts',
    standard(deviation, '[0,5]', { burstPointStandard: range('[0,9]') }),
    [''],
    null,
    '?',
  ],
  ['points far apart', standard(spread, '[0,5]', { checkPointCount: 2 }), [-3, 3], false, '--'],
  ['points close together', standard(spread, '[0,5]', { checkPointCount: 2 }), [102, 107], true, '++'],
  ['judged together, a point missing', standard(spread, '[0,5]', { checkPointCount: 3 }), [1, 20], null, '??'],
  [
    'the first of two groups fails',
    standard(spread, '[0,5]', { checkPointCount: 6, groupNum: 2, burstPointStandard: range('[0,8]') }),
    [1, 2, 7, 11, 12, 13],
    false,
    '---+++',
  ],
  [
    'groups of unequal size',
    standard(spread, '[0,1]', { checkPointCount: 5, groupNum: 2 }),
    [1, 1, 1, 9, 9],
    true,
    '+++++',
  ],
])('an area: %s', (_name, item, points, verdict, shown) => {
  const area = measure(item, points);
  expect([area.isOk, marks(area)]).toEqual([verdict, shown]);
});

test('an area that is judged as a whole loses its verdict when a reading is removed', () => {
  const item = standard(spread, '[0,5]', { checkPointCount: 2 });
  const { areaRecords = [] } = measure(item, [1, 20]);
  // The area and its kept point still carry false from the first judging. Both have to return to
  // null, since the spread of two points can't be known from one.
  const changed = judgeArea({ areaRecords: [areaRecords[0] as CheckPoint, point('')], isOk: false }, item, null);
  expect([changed.isOk, marks(changed)]).toEqual([null, '??']);
});

test('a verdict that the user has set for a point is kept while other points are measured', () => {
  const item = standard(deviation, '[0,5]', { checkPointCount: 2 });
  // 9 is beyond the limit and is judged false before the copy sets true. The area has to use the
  // stored verdicts of its points instead of judging the readings again.
  const byHand = { ...judgePoint(point(9), item, null), isOk: true };
  expect(judgeArea({ areaRecords: [byHand, judgePoint(point(1), item, null)] }, item, null).isOk).toBe(true);
});

// For an item, the first verdict that isn't true decides, so the order matters: [true, false,
// null] gives false, [true, null, false] gives null. A bill gets null in both cases, as one
// verdict is missing.
test.each<[Verdict[] | undefined, Verdict, Verdict]>([
  [undefined, null, null],
  [[], null, null],
  [[true, true], true, true],
  [[true, false, null], false, null],
  [[true, null, false], null, null],
  [[true, false], false, false],
])('the verdicts %p of areas make an item %p, those of items make a bill %p', (verdicts, item, bill) => {
  const records = verdicts?.map((isOk) => ({ isOk }));
  expect([judgeItem(records), judgeBill(records)]).toEqual([item, bill]);
});

test('readings are sorted by their index, in whatever order they are stored', () => {
  const stored = {
    measureValues: [
      { index: 2, value: 3 },
      { index: 0, value: '1' },
    ],
  };
  expect(readingsOf(stored)).toEqual(['1', undefined, 3]);
});

const keyed = (key: string, ...values: Value[]) => values.map((value) => ({ key, value }));
const withDesign = { judgeType: { code: 'Tellan_Measurement_Judge_Type_Extremum', hasDesignValue: true } };

// Nine readings for ten points give null, though each is within the limits. With design values, 92
// - 100 = -8 and 8 - 0 = 8 both have size 8, which is on the limit. Spreads are taken per key: 1
// for a, and 6 for b, which exceeds 5.
test.each<[string, ItemStandard, ReturnType<typeof keyed>, ReturnType<typeof keyed>, Verdict]>([
  ['too few', standard(extremum, '[0,8]', { checkPointCount: 10 }), keyed('a', 1, 2, 3, 4, 5, 6, 7, 8, 1), [], null],
  ['an unknown way of judging', standard('Guess', '[0,8]'), keyed('a', 1), [], null],
  [
    'each key against its own design value',
    standard('', '[0,8]', withDesign),
    [...keyed('a', 92), ...keyed('b', 8)],
    [...keyed('a', 100), ...keyed('b', 0)],
    true,
  ],
  [
    'a key without a design value',
    standard('', '[0,8]', withDesign),
    [...keyed('a', 92), ...keyed('b', 8)],
    keyed('a', 100),
    null,
  ],
  ['spread within each key', standard(spread, '[0,5]'), [...keyed('a', 1, 2), ...keyed('b', 50, 56)], [], false],
  ['every reading on its own', standard(deviation, '[0,5]'), keyed('a', 1, 9), [], false],
  ['no readings', standard(yesNo), [], [], null],
])('a flat list of readings: %s', (_name, item, records, designValues, verdict) => {
  expect(MeasurementJudge.checkItems(records, item, designValues)).toBe(verdict);
});

// A missing lower limit is shown as 0 and a missing upper one as ∞, both with the bracket of an
// excluded limit. The space before the unit stays even if there is no unit.
test.each<[Range | undefined, string]>([
  [{ ...range('[-3,5)'), unit: 'mm' }, '【-3，5」 mm'],
  [range('(,8]'), '「0，8】 '],
  [{ ...range('[2,)'), unit: 'mm' }, '【2，∞」 mm'],
  [undefined, ''],
])('the range %p is shown as %p', (limits, text) => {
  expect(rangeText(limits)).toBe(text);
});
