/*
 * Computes the figures behind the charts on quality and safety bills. Both kinds share the same
 * handlers, which receive the bill service as a parameter. Each handler first builds a counter,
 * which checks the period and the filters of the request, and then runs one or more selections per
 * day, category or firm. The numbers are thus lengths of selected lists, not separately kept
 * totals.
 */
import { type Bill, isDelayed } from '../../bills/record';
import { selectBills } from '../../bills/select';
import { type BillService, billsOfProject } from '../../bills/service';
import type { Context } from '../../context';
import { firms } from '../../data/firms';
import { Refusal } from '../../refusal';
import { get } from '../../router';
import { dayText } from '../../siteDays';
import { qualityService } from '../bills/quality';
import { safetyService } from '../bills/safety';

/**
 * The states that count as problems in the trend and in the figures per firm. Accepted bills are
 * left out there, but have their own entry in the distribution of states.
 */
const problems = ['unrectified', 'unreviewed', 'reviewed'];

/**
 * Pairs of the shown name and the value to query, in the order in which the chart receives them.
 * The two lists below have the same form.
 */
const states = [
  ['待整改', 'unrectified'],
  ['待复查', 'unreviewed'],
  ['已关闭', 'reviewed'],
  ['已验收', 'accepted'],
];
const levels = [
  ['一般', 'GENERAL'],
  ['较大', 'LARGER'],
  ['重大', 'MAJOR'],
];
const hazards = [
  ['安全操作', 'Tellan_Safety_Type_Safe_Operation'],
  ['特种作业', 'Tellan_Safety_Type_Special_Working'],
  ['支撑体系', 'Tellan_Safety_Type_Support_System'],
  ['临时用电', 'Tellan_Safety_Type_Temporary_Electricity'],
  ['现场防护', 'Tellan_Safety_Type_Site_Protection'],
];

function dayAfter(day: string) {
  // Built from local date parts, because Date carries an overflow over: 2024-12-31 becomes day 32
  // of December and thus 2025-01-01.
  const [year = 0, month = 1, date = 1] = day.split('-').map(Number);
  return dayText(new Date(year, month - 1, date + 1));
}

/** Limited to a year, so that a request cannot block the server. */
function daysBetween(first: string, last: string) {
  const days: string[] = [];
  // Days are compared as text, which matches their order in time as long as they have the form
  // YYYY-MM-DD. If the first day is after the last, the list is empty.
  for (let day = first; day <= last && days.length < 366; day = dayAfter(day)) days.push(day);
  return days;
}

/** True if the bill was rectified by the end of the deadline's day. Rejected rectifications do not count. */
const isTimely = (bill: Bill) => {
  // Takes the last rectification, since earlier ones may have been rejected. A bill that is
  // unrectified now has no valid one, whatever its steps contain.
  const rectified = bill.qcState !== 'unrectified' && bill.steps.findLast(({ billType }) => billType === '整改');
  // The state is set back in a copy, so that the bill is judged as it stood at the moment of
  // rectification.
  return !!rectified && !isDelayed({ ...bill, qcState: 'unrectified' }, rectified.commitTime);
};

/** Counts with the same queries with which the client lists the bills behind a number, so that the two always agree. */
function counter(context: Context, service: BillService) {
  const wanted = Object.fromEntries(
    ['startDate', 'endDate'].map((name) => {
      const day = context.query(name);
      // Checks only the form of the day. A missing date fails here as well.
      if (!/^\d{4}-\d\d-\d\d$/.test(day)) throw new Refusal(400, '请选择时间范围');
      return [name, day];
    }),
  ) as { startDate: string; endDate: string };
  const type = context.query('inspectionType');
  // Without a type, the name inspectionTypes is added twice, once for each of the two types.
  const shared: [string, string][] = [
    ['constructionCompanyId', context.query('constructionCompanyId')],
    ...(type ? [type] : ['inspection', 'acceptance']).map((one): [string, string] => ['inspectionTypes', one]),
  ];
  // Fetched once per request and reused by each selection, which matters for a trend with up to
  // 366 of them.
  const bills = billsOfProject(context, service);
  const select = (asked: [string, string][], { startDate, endDate } = wanted) => {
    // The end is passed as the following day: a single day 2024-05-01 becomes the range from
    // 2024-05-01 to 2024-05-02.
    const range: [string, string][] = [
      ['startDate', startDate],
      ['endDate', dayAfter(endDate)],
    ];
    // Built from pairs instead of an object, because an object would keep only one value of a
    // repeated name.
    const query = new URLSearchParams([...shared, ...range, ...asked]);
    return selectBills(bills, query, context.member.id, service.checkpoint);
  };
  return { ...wanted, select };
}

const inStates = (wanted: string[]) => wanted.map((state): [string, string] => ['qcState', state]);

const trend = (service: BillService) => (context: Context) => {
  const { startDate, endDate, select } = counter(context, service);
  // One selection per day with the range narrowed to it, so days without bills appear with a count
  // of 0.
  return daysBetween(startDate, endDate).map((day) => ({
    name: day,
    count: select(inStates(problems), { startDate: day, endDate: day }).length,
  }));
};

const distribution = (service: BillService, key: string, entries: string[][]) => (context: Context) => {
  const { select } = counter(context, service);
  return entries.map(([name = '', value = '']) => ({ name, count: select([[key, value]]).length }));
};

const byFirm =
  (service: BillService, figures: (select: (wanted: string[]) => Bill[]) => object) => (context: Context) => {
    const { select } = counter(context, service);
    return context
      .ofProject(firms)
      .filter(({ coperationAuthEnum }) => coperationAuthEnum === 'SGDW')
      .map(({ deptId, coperationName }) => ({
        id: deptId,
        name: coperationName,
        ...figures((wanted) => select([...inStates(wanted), ['constructionCompanyId', String(deptId)]])),
      }));
  };

const open = (select: (wanted: string[]) => Bill[]) => ({
  count: select(problems).length,
  unrectified: select(['unrectified']).length,
});

const timely = (select: (wanted: string[]) => Bill[]) => {
  // The count includes problems that are still unrectified, which are not timely: of one open, one
  // late and one punctual bill, the result is count 3 and timely 1.
  const found = select(problems);
  return { count: found.length, timely: found.filter(isTimely).length };
};

const charts = (service: BillService, trendName: string, statusName: string) => {
  const stats = `/${service.key}/:projectId/stats`;
  return [
    get(`${stats}/${trendName}`, trend(service)),
    get(`${stats}/${statusName}`, distribution(service, 'qcState', states)),
    get(`${stats}/constructionCompanyDistribution`, byFirm(service, open)),
    get(`${stats}/timelyCompletionRateDistribution`, byFirm(service, timely)),
  ];
};

export const routes = [
  ...charts(qualityService, 'flawTrend', 'flawStatusDistribution'),
  get('/quality/:projectId/stats/flawLevelDistribution', distribution(qualityService, 'flawLevels', levels)),
  ...charts(safetyService, 'lurkingPerilTrend', 'lurkingPerilStatusDistribution'),
  get(
    '/safety/:projectId/stats/lurkingPerilTypeDistribution',
    distribution(safetyService, 'lurkingPerilTypes', hazards),
  ),
];
