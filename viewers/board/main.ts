import type { BoardCharts, BoardCounts } from '#/pages/statistics/board/boardData';
import { drawIn } from '../charts/echarts';
import { colour, saying, shared } from '../charts/look';
import { t } from '../language/texts';

const names: { [Group in keyof BoardCounts]: Record<string, string> } = {
  statisticsFiles: { model: '模型', drawing: '图纸' },
  statisticsMarkups: { unclosed: '未关闭批注', closed: '已关闭批注' },
  statisticsChanges: { design_change: '设计变更' },
  statisticsQuestions: { wait_resolve: '待解决问题', resolved: '已解决问题', passed: '已通过问题' },
};

/** Shares of the questions that a specialty has in each state. */
const states: Record<string, { name: string; color: string }> = {
  WAIT_RESOLVE: { name: '待解决', color: colour.red },
  RESOLVED: { name: '已解决', color: colour.blue },
  PASSED: { name: '已通过', color: colour.green },
};

const make = <Name extends keyof HTMLElementTagNameMap>(name: Name, text = '') =>
  Object.assign(document.createElement(name), { textContent: text });

function setBoardsData(counts: BoardCounts): void {
  const figures = Object.entries(names).flatMap(([group, figureNames]) =>
    Object.entries(figureNames).map(([code, name]) => {
      const figure = make('div');
      const value = counts[group as keyof BoardCounts][code];
      figure.append(make('dt', t(name)), make('dd', value === undefined ? '—' : String(value)));
      return figure;
    }),
  );
  document.getElementById('figures')?.replaceChildren(...figures);
}

interface Series {
  name: string;
  color?: string;
  data: (number | { value: number; itemStyle?: object; label?: object })[];
}

const BAR = 40;

/** A card with horizontal bars, one for each name. */
function showBars(title: string, note: string, rows: string[], series: Series[], unit = ''): void {
  const card = make('section');
  const plot = Object.assign(make('div'), { className: 'plot' });
  card.append(make('h2', title), make('p', note));
  document.getElementById('cards')?.append(card);
  if (!rows.length) {
    card.append(Object.assign(make('p', t('暂无数据')), { className: 'empty' }));
    return;
  }
  card.append(plot);
  plot.style.height = `${rows.length * BAR + 70}px`;
  drawIn(plot).setOption({
    ...shared,
    aria: saying(1),
    tooltip: { trigger: 'axis', axisPointer: { type: 'shadow' }, confine: true },
    legend: { show: series.length > 1, top: 0 },
    grid: { top: series.length > 1 ? 32 : 8, right: 84, bottom: 8, left: 12 },
    xAxis: { type: 'value', axisLabel: { formatter: `{value}${unit}` } },
    yAxis: { type: 'category', inverse: true, data: rows, axisLabel: { width: 104, overflow: 'truncate' } },
    series: series.map((one) => ({ type: 'bar', stack: 'all', barMaxWidth: 18, color: colour.blue, ...one })),
  });
}

const atEnd = (formatter: string) => ({ show: true, position: 'right', formatter });

function setStatisticsData({ chart1Data, chart2Data, chart3Data, chart4Data }: BoardCharts): void {
  document.getElementById('waiting')?.remove();
  document.getElementById('cards')?.replaceChildren();
  showBars(
    t('问题专业分布'),
    '',
    chart1Data.map(({ type }) => type),
    [{ name: t('问题'), data: chart1Data.map(({ axis, label1 }) => ({ value: axis, label: atEnd(label1) })) }],
  );

  const specialties = [...new Map(chart2Data.map((one) => [one.specialIndex, one])).values()];
  const countIn = (specialIndex: number, state: string) =>
    chart2Data.find((one) => one.specialIndex === specialIndex && one.stateCode === state)?.count ?? 0;
  showBars(
    t('各专业完成情况'),
    t('专业后为完成率'),
    specialties.map(({ specialName, finishRatio }) => `${specialName} ${Math.round(finishRatio * 100)}%`),
    Object.entries(states).map(([code, state]) => ({
      ...state,
      name: t(state.name),
      data: specialties.map(({ specialIndex }) => countIn(specialIndex, code)),
    })),
  );

  const { allData, catData } = chart3Data;
  const closed = catData.filter(({ cat }) => cat !== 'fix');
  const open = catData.filter(({ cat }) => cat === 'fix');
  const shares = (rows: typeof catData) => rows.map(({ percent }) => Math.round(percent * 100));
  showBars(
    t('问题等级关闭率'),
    t('共{{total}}个，已关闭{{closed}}个，{{closePercent}}%', allData),
    closed.map(({ name }) => name),
    [
      { name: t('已关闭'), color: colour.green, data: shares(closed) },
      { name: t('未关闭'), color: '#C5CBD6', data: shares(open) },
    ],
    '%',
  );

  showBars(
    t('问题处理效率'),
    t('平均处理天数'),
    chart4Data.map(({ deptName }) => deptName),
    [
      {
        name: t('天数'),
        data: chart4Data.map(({ averageDays }) => ({
          value: averageDays,
          label: atEnd(t('{{days}}天', { days: '{c}' })),
        })),
      },
    ],
  );
}

Object.assign(window, {
  StatisticsJsBridge: { renderStatistics: () => undefined, setBoardsData, setStatisticsData },
});
