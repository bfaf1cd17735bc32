import { charts, type StatisticsChartRecord } from '#/pages/statistics/charts/charts';
import { Card, type Firm } from './Card';

// Hides the button for landscape: a browser window cannot be rotated by the page.
document.body.classList.toggle('inBrowser', parent !== window);

const cards = new Map<string, Card>();
let firms: Firm[] = [];

function cardOf(chartType: StatisticsChartRecord['chartType']): Card {
  const known = cards.get(chartType);
  if (known) return known;
  const card = new Card(chartType);
  card.showFirms(firms);
  cards.set(chartType, card);
  // The records arrive in any order, so sort the cards.
  document.getElementById('cards')?.append(...Object.keys(charts).flatMap((type) => cards.get(type)?.element ?? []));
  return card;
}

const bridge = {
  renderStatistics: () => undefined,
  renderStatisticsFullScreen: (_chartType: string) => document.body.classList.add('alone'),
  setStatisticsData(record: StatisticsChartRecord): void {
    document.getElementById('waiting')?.remove();
    cardOf(record.chartType).show(record);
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
