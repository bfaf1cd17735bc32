import type { ChartEntry, charts } from '#/pages/statistics/charts/charts';
import { t } from '../language/texts';
import { colour, readAloud } from './look';

/** A number that links to the bills behind it. */
export interface Link {
  text: string;
  count: number;
  /** The name by which the client identifies what was counted. */
  data: string;
}

/** How the entries of a chart are drawn, and the rows below it. */
export interface Look {
  /** The rows start with the newest entry. */
  isReversed?: boolean;
  draw: (entries: ChartEntry[]) => object;
  linksOf: (entry: ChartEntry) => Link[];
  /** The text before the links, for rows with a name of their own. */
  nameOf?: (entry: ChartEntry) => string;
}

/** Colours by the client's names for states and levels, which are the same in every language. */
const colours: Record<string, string> = {
  待整改: colour.red,
  待复查: colour.amber,
  已关闭: colour.green,
  已验收: colour.blue,
  一般: colour.blue,
  较大: colour.amber,
  重大: colour.red,
};

const own = ({ name, count }: ChartEntry): Link[] => [{ text: name, count, data: name }];
const stated = ({ name, count }: ChartEntry): Link[] => [{ text: t(name), count, data: name }];
const named = ({ name }: ChartEntry) => name;
const shownDay = ({ name }: ChartEntry) => name.slice(5);

const axisOfCounts = { type: 'value', minInterval: 1, axisLabel: { hideOverlap: true } };

const line = (entries: ChartEntry[]) => ({
  aria: readAloud(0),
  tooltip: { trigger: 'axis' },
  grid: { top: 24, right: 20, bottom: 8, left: 12 },
  xAxis: { type: 'category', boundaryGap: false, data: entries.map(shownDay) },
  yAxis: axisOfCounts,
  series: [
    {
      type: 'line',
      name: t('问题'),
      data: entries.map(({ name, count }) => ({ name, value: count })),
      symbolSize: 8,
      color: colour.blue,
      areaStyle: { opacity: 0.12 },
    },
  ],
});

const pie = (entries: ChartEntry[]) => ({
  aria: { enabled: true },
  tooltip: { trigger: 'item' },
  series: [
    {
      type: 'pie',
      radius: ['36%', '56%'],
      label: { formatter: '{b}\n{c}', fontSize: 14, overflow: 'break' },
      data: entries.map(({ name, count }) => ({
        name: t(name),
        value: count,
        itemStyle: { color: colours[name] },
        // Hide the labels of empty parts, which would overlap others.
        label: { show: count > 0 },
        labelLine: { show: count > 0 },
      })),
    },
  ],
});

const bars = (entries: ChartEntry[], xAxis: object, series: object[]) => ({
  aria: readAloud(1),
  tooltip: { trigger: 'axis', axisPointer: { type: 'shadow' } },
  legend: { show: series.length > 1, top: 0 },
  grid: { top: series.length > 1 ? 32 : 8, right: 44, bottom: 8, left: 12 },
  xAxis,
  yAxis: {
    type: 'category',
    inverse: true,
    data: entries.map(named),
    axisLabel: { width: 104, overflow: 'truncate', fontSize: 13 },
  },
  series: series.map((one) => ({ type: 'bar', barMaxWidth: 16, label: { show: true, position: 'right' }, ...one })),
});

/** Returns the rounded percentage. Only none and all give 0 and 100. */
function perHundred({ count, timely = 0 }: ChartEntry): number {
  if (!timely) return 0;
  return timely === count ? 100 : Math.min(Math.max(Math.round((timely / count) * 100), 1), 99);
}

export const looks: Record<(typeof charts)[keyof typeof charts]['look'], Look> = {
  days: { isReversed: true, draw: line, linksOf: own },
  shares: { draw: pie, linksOf: stated },
  counts: {
    draw: (entries) =>
      bars(entries, axisOfCounts, [
        { name: t('隐患'), color: colour.blue, data: entries.map(({ name, count }) => ({ name, value: count })) },
      ]),
    linksOf: own,
  },
  firms: {
    draw: (entries) =>
      bars(entries, axisOfCounts, [
        {
          name: t('待整改'),
          color: colour.red,
          data: entries.map(({ name, unrectified }) => ({ name, value: unrectified })),
        },
        { name: t('全部'), color: colour.blue, data: entries.map(({ name, count }) => ({ name, value: count })) },
      ]),
    nameOf: named,
    linksOf: ({ count, unrectified = 0 }) => [
      { text: t('待整改'), count: unrectified, data: '待整改' },
      { text: t('全部'), count, data: '全部' },
    ],
  },
  rates: {
    draw: (entries) =>
      bars(entries, { type: 'value', max: 100, axisLabel: { formatter: '{value}%' } }, [
        {
          name: t('按时整改完成率'),
          color: colour.blue,
          label: { show: true, position: 'right', formatter: '{c}%' },
          data: entries.map((entry) => ({ name: entry.name, value: perHundred(entry) })),
        },
      ]),
    nameOf: (entry) => `${entry.name} ${entry.count ? `${perHundred(entry)}%` : '—'}`,
    linksOf: ({ name, count }) => [{ text: t('全部'), count, data: name }],
  },
};
