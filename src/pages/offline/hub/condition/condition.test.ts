/*
 * Checks how a condition becomes a download job and how the toggles limit a choice. A fixed time
 * and a base condition are shared, and each case overrides just the fields it is about. The real
 * kind settings are used, so changing their names, order or lists can break these expectations.
 */
import { kindSettings } from '../kinds';
import { type Condition, jobOf, toggleSource, toggleState, toggleType } from './condition';

/**
 * Months count from zero, so this is 10 May 2027, 9:05 local time.
 */
const now = new Date(2027, 4, 10, 9, 5).getTime();
const chosen: Condition = { types: ['inspection'], preset: '近3天', states: [''], sources: [] };
const day = (date: number) => new Date(2027, 4, date);
const { quality, security, measurement, inspectionForms } = kindSettings;

// The end date is exclusive and today counts as a day: three days up to 10 May run from 8 May to
// 11 May.
test.each([
  [{}, '近3天', '2027-05-08', '2027-05-11'],
  [{ preset: '近1周' }, '近1周', '2027-05-04', '2027-05-11'],
  [{ preset: undefined, from: day(3), until: day(7) }, '2027-5-3 - 2027-5-7', '2027-05-03', '2027-05-08'],
  // The later day was chosen first.
  [{ preset: undefined, from: day(7), until: day(3) }, '2027-5-3 - 2027-5-7', '2027-05-03', '2027-05-08'],
])('the range %j is requested as %s', (range, timeText, startDate, endDate) => {
  expect(jobOf(quality, { ...chosen, ...range }, now)).toMatchObject({ timeText, startDate, endDate });
});

test('a range with only one day is incomplete', () => {
  expect(jobOf(quality, { ...chosen, preset: undefined, from: day(3) }, now)).toBeUndefined();
});

test('a download lists the chosen conditions in the order in which they were offered', () => {
  const condition = {
    ...chosen,
    types: ['acceptance', 'practice'],
    states: ['delayed', 'staged'],
    sources: ['CC', 'MINE'],
  };
  // Types, states and sources are all given in reverse, so keeping the order of the taps would
  // fail here.
  expect(jobOf(security, condition, now)).toMatchObject({
    title: '安检单',
    subTitle: '( 待提交  已超期 )',
    downloadTime: '2027-5-10 9:05',
    typeText: ['优秀做法', '隐蔽验收'],
    sourceText: ['我创建的', '抄送我的'],
    filter: {
      inspectionTypes: ['practice', 'acceptance'],
      qcState: ['staged', 'delayed'],
      practiceQcStates: ['staged', 'delayed'],
      sources: ['MINE', 'CC'],
    },
  });
  const filterOf = (types: string[]) => jobOf(quality, { ...chosen, types }, now)?.filter;
  // States go to the practice filter or the general one depending on the chosen types. Without any
  // type, both stay empty.
  expect(filterOf(['practice'])).toMatchObject({ qcState: [], practiceQcStates: [''] });
  expect(filterOf([])).toMatchObject({ inspectionTypes: [], qcState: [], practiceQcStates: [] });
  expect(jobOf(measurement, { ...chosen, states: ['qualified'] }, now)).toMatchObject({
    subTitle: '( 合格 )',
    qcStates: ['qualified'],
  });
  // This kind has no time range, so the chosen preset and states are ignored.
  const all = { subTitle: '全部', timeText: '', downloadTime: '2027-05-10 09:05:00' };
  expect(jobOf(inspectionForms, chosen, now)).toMatchObject(all);
});

test('the last type and the last state cannot be removed, and the choice of all states excludes single ones', () => {
  expect(toggleType(['inspection'], 'inspection')).toEqual(['inspection']);
  expect(toggleType(['inspection'], 'practice')).toEqual(['inspection', 'practice']);
  expect(toggleState([''], 'staged')).toEqual(['staged']);
  expect(toggleState(['staged'], 'staged')).toEqual(['staged']);
  expect(toggleState(['staged', 'delayed'], '')).toEqual(['']);
  expect(toggleSource(['MINE'], 'MINE')).toEqual([]);
});
