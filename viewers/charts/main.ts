import {
  CHART_QUALITY_TPYE,
  CHART_SAFETY_TPYE,
  type StatisticsChartRecord,
} from '#/pages/statistics/charts/chartTypes';
import { Card, type Firm } from './Card';
import { kindOf } from './kinds';

const order: string[] = [...Object.values(CHART_QUALITY_TPYE), ...Object.values(CHART_SAFETY_TPYE)];

// Hides the button for landscape: a browser window cannot be rotated by the page.
document.body.classList.toggle('inBrowser', parent !== window);

const cards = new Map<string, Card>();
let firms: Firm[] = [];

function cardOf(chartType: string): Card | undefined {
  const known = cards.get(chartType);
  const kind = kindOf(chartType);
  if (known || !kind) return known;
  const card = new Card(kind);
  card.showFirms(firms);
  cards.set(chartType, card);
  // The records arrive in any order, so sort the cards.
  document.getElementById('cards')?.append(...order.flatMap((type) => cards.get(type)?.element ?? []));
  return card;
}

const bridge = {
  renderStatistics: () => undefined,
  renderStatisticsFullScreen: (_chartType: string) => document.body.classList.add('alone'),
  setStatisticsData(record: StatisticsChartRecord): void {
    document.getElementById('waiting')?.remove();
    cardOf(record.chartType)?.show(record);
  },
  setSupporters(list: Firm[]): void {
    firms = list;
    for (const card of cards.values()) card.showFirms(firms);
  },
  setHideTip(): void {
    for (const card of cards.values()) card.hideTip();
  },
};

Object.assign(window, { StatisticsJsBridge: bridge });
