import { decimal, t } from '../language/texts';
import type { Place } from '../viewerRecords';

interface Point {
  x: number;
  y: number;
}

type Locate = (place: Place) => Point | undefined;

/** Maximum distance in pixels at which a tap selects a drawn point, or a corner of the model. */
const [pointReach, cornerReach] = [20, 16];

const metres = (value: number) => `${decimal(value, 3)} m`;

const lengthOf = (from: Place, to: Place) => Math.hypot(to.x - from.x, to.y - from.y, to.z - from.z);

const isNear = (point: Point | undefined, touched: Point, reach: number): boolean =>
  !!point && Math.hypot(point.x - touched.x, point.y - touched.y) < reach;

/** Measures distances in a model. Two taps make a line. A tap on an existing point selects it, the next moves it. */
export class Measure {
  isOn = false;
  /** Each pair of points is a line. */
  private points: Place[] = [];
  /** Index of the selected point, which the next tap moves. */
  private held = -1;
  /** Index of the point that was placed last. */
  private latest = 0;

  constructor(
    private readonly layer: Element,
    private readonly locate: Locate,
  ) {}

  start(): void {
    this.isOn = true;
  }

  stop(): void {
    this.isOn = false;
    this.points = [];
    this.held = -1;
    this.layer.replaceChildren();
  }

  /** Places a point, at a corner if one is close to the finger. Returns true if this completes the first line. */
  tap(touched: Point, place: Place | undefined, corners: readonly Place[]): boolean {
    const meant = this.points.findIndex((point) => isNear(this.locate(point), touched, pointReach));
    if (meant >= 0) {
      this.held = meant === this.held ? -1 : meant;
      return false;
    }
    if (!place) return false;
    const [first = place, ...others] = corners.filter((corner) => isNear(this.locate(corner), touched, cornerReach));
    const isNew = this.held < 0;
    this.latest = isNew ? this.points.length : this.held;
    this.points[this.latest] = others.reduce(
      (best, corner) => (lengthOf(corner, place) < lengthOf(best, place) ? corner : best),
      first,
    );
    this.held = -1;
    return isNew && this.points.length === 2;
  }

  private lineOf(point: number): [from: Place, to: Place] | undefined {
    const first = point - (point % 2);
    const [from, to] = this.points.slice(first, first + 2);
    return from && to && [from, to];
  }

  /** The length of the line that was changed last. */
  get result(): [length: string, parts: string] | undefined {
    const line = this.lineOf(this.latest);
    if (!line) return undefined;
    const [from, to] = line;
    const across = metres(Math.hypot(to.x - from.x, to.y - from.y));
    const height = metres(Math.abs(to.z - from.z));
    return [metres(lengthOf(from, to)), t('水平 {{across}}，高差 {{height}}', { across, height })];
  }

  draw(): void {
    if (!this.isOn) return;
    const seen = this.points.map(this.locate);
    const lines = seen.map((start, index) => {
      const [line, end] = [this.lineOf(index), seen[index + 1]];
      if (index % 2 || !line || !start || !end) return '';
      const middle = `x="${(start.x + end.x) / 2}" y="${(start.y + end.y) / 2 - 10}"`;
      const text = `<text ${middle}>${metres(lengthOf(...line))}</text>`;
      return `<line x1="${start.x}" y1="${start.y}" x2="${end.x}" y2="${end.y}"/>${text}`;
    });
    const marks = seen.map((point, index) =>
      point ? `<circle cx="${point.x}" cy="${point.y}" r="${index === this.held ? 11 : 7}"/>` : '',
    );
    this.layer.innerHTML = [...lines, ...marks].join('');
  }
}
