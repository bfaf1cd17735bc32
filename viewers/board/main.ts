/*
 * Offers the page's host two calls on `window` that fill a board with figures and bar charts.
 * `setBoardsData` writes the figures, while `setStatisticsData` turns the data of each chart into
 * a `Bars` object and passes it to `showBars`, which adds a card. The calls share no variables and
 * replace separate parts of the page, so they may come in either order and be repeated.
 */
import type { BoardCharts, BoardCounts } from '#/pages/statistics/board/boardData';
import { drawIn } from '../charts/echarts';
import { colour, readAloud, shared } from '../charts/look';
import { t } from '../language/texts';

/**
 * The order of groups and codes here is the order on the page. A code that the counts contain but
 * this table lacks is not shown.
 */
const names: { [Group in keyof BoardCounts]: Record<string, string> } = {
  statisticsFiles: { model: '模型', drawing: '图纸' },
  statisticsMarkups: { unclosed: '未关闭批注', closed: '已关闭批注' },
  statisticsChanges: { design_change: '设计变更' },
  statisticsQuestions: { wait_resolve: '待解决问题', resolved: '已解决问题', passed: '已通过问题' },
};

/** Names and colours for the states of a specialty's questions. */
const states: Record<string, { name: string; color: string }> = {
  WAIT_RESOLVE: { name: '待解决', color: colour.red },
  RESOLVED: { name: '已解决', color: colour.blue },
  PASSED: { name: '已通过', color: colour.green },
};

/**
 * The text is set as `textContent`, so markup in a name from the data appears as plain characters.
 */
const make = <Name extends keyof HTMLElementTagNameMap>(name: Name, text = '') =>
  Object.assign(document.createElement(name), { textContent: text });

function setBoardsData(counts: BoardCounts): void {
  const figures = Object.entries(names).flatMap(([group, figureNames]) =>
    Object.entries(figureNames).map(([code, name]) => {
      const figure = make('div');
      // A code may be missing from its group and then shows a dash, whereas a count of 0 shows as
      // 0. The group itself must exist, or this access throws.
      const value = counts[group as keyof BoardCounts][code];
      figure.append(make('dt', t(name)), make('dd', value === undefined ? '—' : String(value)));
      return figure;
    }),
  );
  document.getElementById('figures')?.replaceChildren(...figures);
}

/**
 * The numbers in `data` belong to the rows by position, so each series needs one item for each
 * row, in the same order. The object form lets a single bar carry its own label or style.
 */
interface Series {
  name: string;
  color?: string;
  data: (number | { value: number; itemStyle?: object; label?: object })[];
}

/**
 * Height in pixels that each row adds to its plot.
 */
const BAR = 40;

interface Bars {
  note?: string;
  rows: string[];
  series: Series[];
  unit?: string;
}

/** Adds a card with horizontal bars, one for each row. `bars` is missing if the request has failed. */
function showBars(title: string, bars?: Bars): void {
  const card = make('section');
  const plot = Object.assign(make('div'), { className: 'plot' });
  // A failed request falls back to empty rows and so takes the same early return as an empty
  // result. Only the text differs, because that depends on whether `bars` itself exists.
  const { note = '', rows = [], series = [], unit = '' } = bars ?? {};
  card.append(make('h2', title), make('p', note));
  document.getElementById('cards')?.append(card);
  if (!rows.length) {
    card.append(Object.assign(make('p', t(bars ? '暂无数据' : '加载失败')), { className: 'empty' }));
    return;
  }
  card.append(plot);
  // ECharts measures the element when the chart is created, so the card must be in the page and
  // the height set before `drawIn`. Five rows give 5 * 40 + 70 = 270 pixels.
  plot.style.height = `${rows.length * BAR + 70}px`;
  // The shared stack joins all series of a row into one bar. Blue is only the default colour,
  // since the fields of the series are spread after it.
  drawIn(plot).setOption({
    ...shared,
    aria: readAloud(1),
    tooltip: { trigger: 'axis', axisPointer: { type: 'shadow' }, confine: true },
    legend: { show: series.length > 1, top: 0 },
    grid: { top: series.length > 1 ? 32 : 8, right: 84, bottom: 8, left: 12 },
    xAxis: { type: 'value', axisLabel: { formatter: `{value}${unit}`, hideOverlap: true } },
    yAxis: { type: 'category', inverse: true, data: rows, axisLabel: { width: 104, overflow: 'truncate' } },
    series: series.map((one) => ({ type: 'bar', stack: 'all', barMaxWidth: 18, color: colour.blue, ...one })),
  });
}

/**
 * ECharts fills placeholders such as `{c}` in the formatter with the value of the bar.
 */
const atEnd = (formatter: string) => ({ show: true, position: 'right', formatter });

type Shown<Name extends keyof BoardCharts> = NonNullable<BoardCharts[Name]>;

const bySpecialty = (entries: Shown<'chart1Data'>): Bars => ({
  rows: entries.map(({ type }) => type),
  series: [{ name: t('问题'), data: entries.map(({ axis, label1 }) => ({ value: axis, label: atEnd(label1) })) }],
});

function byState(entries: Shown<'chart2Data'>): Bars {
  // Leaves one entry for each specialty. A `Map` keeps the position of the first entry with a key
  // but the value of the last: indexes 1, 2, 1 give the rows 1 and 2, and row 1 takes its name and
  // ratio from the third entry.
  const specialties = [...new Map(entries.map((one) => [one.specialIndex, one])).values()];
  // A state without an entry counts as 0, which keeps the numbers aligned with the rows.
  const countIn = (specialIndex: number, state: string) =>
    entries.find((one) => one.specialIndex === specialIndex && one.stateCode === state)?.count ?? 0;
  return {
    note: t('专业后为完成率'),
    rows: specialties.map(({ specialName, finishRatio }) => `${specialName} ${Math.round(finishRatio * 100)}%`),
    series: Object.entries(states).map(([code, state]) => ({
      ...state,
      name: t(state.name),
      data: specialties.map(({ specialIndex }) => countIn(specialIndex, code)),
    })),
  };
}

/**
 * Splits the entries into closed and open shares, which are matched by position. The row names
 * come from the closed ones, so both kinds must list the levels in the same order. Each share is
 * rounded by itself: 0.125 and 0.875 become 13 and 88.
 */
function byLevel({ allData, catData }: Shown<'chart3Data'>): Bars {
  const closed = catData.filter(({ cat }) => cat !== 'fix');
  const open = catData.filter(({ cat }) => cat === 'fix');
  const shares = (rows: typeof catData) => rows.map(({ percent }) => Math.round(percent * 100));
  return {
    note: t('共{{total}}个，已关闭{{closed}}个，{{closePercent}}%', allData),
    rows: closed.map(({ name }) => name),
    series: [
      { name: t('已关闭'), color: colour.green, data: shares(closed) },
      { name: t('未关闭'), color: '#C5CBD6', data: shares(open) },
    ],
    unit: '%',
  };
}

/**
 * The translated label receives `{c}` in place of a number of days, and ECharts later puts the
 * value of each bar there.
 */
const byDepartment = (entries: Shown<'chart4Data'>): Bars => ({
  note: t('平均处理天数'),
  rows: entries.map(({ deptName }) => deptName),
  series: [
    {
      name: t('天数'),
      data: entries.map(({ averageDays }) => ({ value: averageDays, label: atEnd(t('{{days}}天', { days: '{c}' })) })),
    },
  ],
});

/**
 * A chart without data still gets its card, because `undefined` passes through `&&` to `showBars`,
 * which reports the failure. An empty array is truthy, so it is converted and reported as having
 * no data.
 */
function setStatisticsData({ chart1Data, chart2Data, chart3Data, chart4Data }: BoardCharts): void {
  document.getElementById('waiting')?.remove();
  // `showBars` only appends, so without this step a second call would add its cards below the old
  // ones.
  document.getElementById('cards')?.replaceChildren();
  showBars(t('问题专业分布'), chart1Data && bySpecialty(chart1Data));
  showBars(t('各专业完成情况'), chart2Data && byState(chart2Data));
  showBars(t('问题等级关闭率'), chart3Data && byLevel(chart3Data));
  showBars(t('问题处理效率'), chart4Data && byDepartment(chart4Data));
}

// `renderStatistics` does nothing, but a host that calls it gets no error. Drawing starts when
// data arrives.
Object.assign(window, {
  StatisticsJsBridge: { renderStatistics: () => undefined, setBoardsData, setStatisticsData },
});
