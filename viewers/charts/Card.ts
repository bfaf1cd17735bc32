/*
 * Shows one kind of statistics as a card with a chart, a firm filter and a list of numbers, and
 * reports presses to the client. The constructor picks the look for the chart type and connects
 * the buttons; `show` then stores a record and redraws from it. Range, entries, filter and links
 * are read from that stored record, so it has to be set before anything is drawn. The page must
 * contain the `card` template and the `cards` container.
 */
import { type ChartEntry, charts, type StatisticsChartRecord } from '#/pages/statistics/charts/charts';
import { callClient } from '../client';
import { t } from '../language/texts';
import { drawIn } from './echarts';
import { shared } from './look';
import { type Link, type Look, looks } from './looks';
import { pictureOf } from './picture';

export interface Firm {
  id: string | number;
  name?: string;
}

/** Number of rows that are visible at first, and of bars that can be distinguished on a phone. */
const ROWS = 7;
const BARS = 10;
const BAR = 44;

/**
 * Uses the time zone of the device. Months count from 0, so March is 2 and becomes '03'.
 */
const dayOf = (time?: number) => {
  const date = new Date(time ?? 0);
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()]
    .map((part) => String(part).padStart(2, '0'))
    .join('-');
};

const make = <Name extends keyof HTMLElementTagNameMap>(name: Name, text = '', className = '') =>
  Object.assign(document.createElement(name), { textContent: text, className });

/** A chart with its numbers as rows. Each number links to its bills. */
export class Card {
  /**
   * Fields are initialised in this order, and the ones below search inside `element`, so it must
   * stay first.
   */
  readonly element = (document.getElementById('card') as HTMLTemplateElement).content.firstElementChild?.cloneNode(
    true,
  ) as HTMLElement;
  private readonly plot = this.find('.plot');
  private readonly firms = this.find<HTMLSelectElement>('select');
  private readonly more = this.find<HTMLButtonElement>('.more');
  private readonly chart;
  private readonly look: Look;
  private record?: StatisticsChartRecord;
  /**
   * Not reset by `show`, so an unfolded list stays open when a new record arrives.
   */
  private isUnfolded = false;

  constructor(chartType: StatisticsChartRecord['chartType']) {
    const { look, title, ofOneFirm } = charts[chartType];
    this.look = looks[look];
    this.find('h2').textContent = t(title);
    this.find('label').hidden = !ofOneFirm;
    // The chart measures its element, so add that to the page first.
    document.getElementById('cards')?.append(this.element);
    this.chart = drawIn(this.plot);
    // The handlers read the record when they are pressed, so they can be connected before there is
    // one.
    this.onPress('fullScreen', () => this.openAlone(false));
    this.onPress('landscape', () => this.openAlone(true));
    this.onPress('close', () => callClient('closeFullScreen', { landscape: innerWidth > innerHeight }));
    this.onPress('share', () => callClient('shareChart', pictureOf(this.chart, t(title), this.range)));
    this.more.onclick = () => {
      this.isUnfolded = !this.isUnfolded;
      this.writeRows();
    };
    // Only asks the client for other data. The next `show` sets the selection again from the
    // record it receives.
    this.firms.onchange = () =>
      callClient('filterByCompany', { chartType: this.record?.chartType, constructionCompanyId: this.firms.value });
  }

  show(record: StatisticsChartRecord): void {
    this.record = record;
    this.find('header p').textContent = this.range;
    this.chooseFirm();
    const entries = this.entries;
    // Entries that all count 0 are treated as empty too. The chart is then hidden, but the rows
    // are still written.
    const isEmpty = !entries.some(({ count }) => count > 0);
    this.find('.empty').hidden = !isEmpty;
    // The plot has to be visible before `draw`, which measures it: a hidden element has no size.
    this.plot.hidden = isEmpty;
    // `draw` decides about this note but is skipped for an empty chart, so an old note must be
    // hidden here.
    this.find('.part').hidden = true;
    if (!isEmpty) this.draw(entries);
    this.writeRows();
  }

  showFirms(firms: Firm[]): void {
    const all = new Option(t('全部单位'), '0');
    this.firms.replaceChildren(all, ...firms.map(({ id, name = '' }) => new Option(name, String(id))));
    // Replacing the options loses the selection, so it is restored from the record.
    this.chooseFirm();
  }

  hideTip(): void {
    this.chart.dispatchAction({ type: 'hideTip' });
  }

  private get entries(): ChartEntry[] {
    return this.record?.data ?? [];
  }

  private get range(): string {
    return t('{{from}} 至 {{until}}', { from: dayOf(this.record?.startDate), until: dayOf(this.record?.endDate) });
  }

  /**
   * The result is not checked for null, so the template must contain every selector used in this
   * class.
   */
  private find<Found extends HTMLElement = HTMLElement>(selector: string): Found {
    return this.element.querySelector(selector) as Found;
  }

  private onPress(name: string, work: () => void): void {
    this.find(`[data-name="${name}"]`).onclick = work;
  }

  private openAlone(landscape: boolean): void {
    const { chartType, statisticsType } = this.record ?? {};
    callClient('fullScreen', { landscape, chartType, statisticsType });
  }

  private chooseFirm(): void {
    // A missing or empty id becomes 0, the value of the option for all firms. If the firm is not
    // in the list yet, nothing is selected until `showFirms` calls this again.
    this.firms.value = String(this.record?.constructionCompanyId || 0);
  }

  private draw(entries: ChartEntry[]): void {
    const isByFirm = !!this.look.nameOf;
    // Only looks with row names are cut, and not when the card stands alone. Of 25 firms the first
    // 10 are drawn, at 10 * 44 + 70 = 510 pixels; 2 firms would give 158, raised to 160.
    const drawn = isByFirm && !document.body.classList.contains('alone') ? entries.slice(0, BARS) : entries;
    const part = this.find('.part');
    part.hidden = drawn.length === entries.length;
    part.textContent = t('图中仅显示前 {{count}} 项', { count: drawn.length });
    if (isByFirm) this.plot.style.height = `${Math.max(drawn.length * BAR + 70, 160)}px`;
    const option = this.look.draw(drawn) as { tooltip: object };
    const tooltip = {
      ...option.tooltip,
      confine: true,
      // ECharts passes an array for tooltips of an axis and a single object for those of an item;
      // `flat` handles both. The index refers to `drawn`, not to the rows, which may be reversed.
      formatter: (given: { dataIndex: number } | { dataIndex: number }[]) => {
        const { dataIndex } = [given].flat()[0] ?? { dataIndex: 0 };
        return this.tipOf(drawn[dataIndex]);
      },
    };
    // The height may just have changed, and the chart would otherwise use its old size for this
    // drawing.
    this.chart.resize();
    // `tooltip` comes last to replace the one in `option`. Without `notMerge`, parts of the
    // previous record's option could remain.
    this.chart.setOption({ ...shared, ...option, tooltip }, { notMerge: true });
  }

  /** Built from elements, because a company's name may contain HTML. */
  private tipOf(entry?: ChartEntry): HTMLElement {
    const tip = make('div', '', 'tip');
    if (!entry) return tip;
    if (this.look.nameOf) tip.append(make('b', this.look.nameOf(entry)));
    for (const link of this.look.linksOf(entry)) {
      const row = make('div', `${link.text} ${link.count}`);
      if (link.count) {
        const button = make('button', t('查看单据'));
        button.onclick = () => this.open(entry, link);
        row.append(button);
      }
      tip.append(row);
    }
    return tip;
  }

  private writeRows(): void {
    // `reverse` works in place, so it gets a copy. Otherwise each call would turn the entries of
    // the record round again.
    const entries = this.look.isReversed ? [...this.entries].reverse() : this.entries;
    const shown = this.isUnfolded ? entries : entries.slice(0, ROWS);
    this.find('ul').replaceChildren(...shown.map((entry) => this.rowOf(entry)));
    // With 7 entries or fewer there is nothing to unfold. With 12, the button offers all 12 while
    // 7 are visible.
    this.more.hidden = entries.length <= ROWS;
    this.more.textContent = this.isUnfolded ? t('收起') : t('展开全部 {{count}} 项', { count: entries.length });
    this.more.ariaExpanded = String(this.isUnfolded);
  }

  private rowOf(entry: ChartEntry): HTMLElement {
    const row = make('li');
    if (this.look.nameOf) row.append(make('span', this.look.nameOf(entry)));
    for (const link of this.look.linksOf(entry)) {
      const button = make('button', `${link.text} `, 'link');
      button.append(make('b', String(link.count)));
      // A count of 0 stays readable but cannot be pressed, since it has no bills to list.
      button.disabled = !link.count;
      button.onclick = () => this.open(entry, link);
      row.append(button);
    }
    return row;
  }

  private open({ id }: ChartEntry, { data }: Link): void {
    const { chartType, constructionCompanyId } = this.record ?? {};
    // The entry's own id comes first, then the firm by which the record is filtered, then '0' for
    // all firms.
    callClient('jumpToList', { chartType, constructionCompanyId: id ?? (constructionCompanyId || '0'), data });
  }
}
