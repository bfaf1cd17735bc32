import { type Conditions, noConditions, toQuery } from './conditions';

const ranges = (key: string, from: string, until = '') => ({ ranges: { [key]: [from, until] as [string, string] } });

test.each<[string, Partial<Conditions>, object]>([
  ['nothing', {}, {}],
  ['floors from the third', ranges('overgroundRange', '3'), { overgroundRange: { minimum: 3 } }],
  ['zero, which is a number', ranges('numberOfHouses', '0'), { numberOfHouses: { minimum: 0 } }],
  ['an area, and no number', ranges('area', '85.5', '大'), { area: { minimum: 85.5 } }],
  ['areas with commas', ranges('area', '85,5', '1,000,000'), { area: { minimum: 85.5, maximum: 1_000_000 } }],
  [
    'households with commas',
    ranges('numberOfHouses', '1,000', '３０００'),
    { numberOfHouses: { minimum: 1000, maximum: 3000 } },
  ],
  ['whole units', ranges('numberOfUnits', '2.9', '4单元'), { numberOfUnits: { minimum: 2, maximum: 4 } }],
  ['until a day', { days: [null, '2026-03-01'] }, { completionDate: { maximum: '2026-03-01' } }],
  [
    'firms by id and uses by code',
    {
      choices: {
        constructionDeptIds: [{ id: 900, code: 'JG1', newTitle: '建工一公司' }],
        projectTypes: [{ id: 1, code: 'ZZ', newTitle: '住宅' }],
        deliveryStandards: [],
      },
    },
    { constructionDeptIds: [900], projectTypes: ['ZZ'] },
  ],
])('searches for %s', (_name, entered, query) => {
  expect(toQuery({ ...noConditions(), ...entered })).toEqual(query);
});
