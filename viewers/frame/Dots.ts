import { stateTag } from '#/core/tokens';
import { callClient } from '../client';
import { t } from '../language/texts';
import type { Dot } from '../viewerRecords';

interface Point {
  x: number;
  y: number;
}

/** Returns the position in the window, or nothing if the place is not visible. */
type Locate = (dot: Dot) => Point | undefined;

const kinds = {
  act: { ...stateTag.act, sign: '改', states: ['unrectified', 'delayed', 'notStandard', 'unqualified'] },
  waiting: { ...stateTag.waiting, sign: '查', states: ['unreviewed', 'delayedUnreviewed'] },
  done: { ...stateTag.done, sign: '✓', states: ['reviewed', 'accepted', 'standard', 'qualified', 'inspected'] },
  draft: { ...stateTag.draft, sign: '…', states: ['staged', 'edit'] },
  /** A place without a record. */
  place: { ...stateTag.act, sign: '●', states: [''] },
};

const kindOf = ({ qcState = '' }: Dot) =>
  Object.values(kinds).find(({ states }) => states.includes(qcState)) ?? kinds.draft;

const nameOf = ({ inspectionId, facilityId, id }: Dot) => {
  const number = inspectionId ?? facilityId;
  // Measured areas have a name as their id. A place without a record has none.
  return number === undefined ? String(id ?? t('所选位置')) : t('单据 {{number}}', { number });
};

/** Distance between the marks in a row, and the minimum distance between two places. */
const [MARK_DISTANCE, MIN_PLACE_DISTANCE] = [38, 28];
/** Maximum number of marks in a row. More records at one place become a single mark with their number. */
const MAX_IN_ROW = 4;

interface Record {
  dot: Dot;
  button: HTMLButtonElement;
  /** All records for which this mark stands. */
  crowd: Dot[];
}

interface Place {
  point: Point;
  records: Record[];
}

/** The occupied places in the window. They are indexed by position, so a search does not depend on their number. */
class Places {
  readonly all: Place[] = [];
  private readonly cells = new Map<number, Place>();

  private cell({ x, y }: Point): number {
    return Math.floor(x / MIN_PLACE_DISTANCE) * 10_000 + Math.floor(y / MIN_PLACE_DISTANCE);
  }

  at(point: Point): Place | undefined {
    const middle = this.cell(point);
    for (const column of [-10_000, 0, 10_000]) {
      for (const line of [-1, 0, 1]) {
        const found = this.cells.get(middle + column + line);
        if (
          found &&
          Math.abs(found.point.x - point.x) < MIN_PLACE_DISTANCE &&
          Math.abs(found.point.y - point.y) < MIN_PLACE_DISTANCE
        )
          return found;
      }
    }
    return undefined;
  }

  take(place: Place): void {
    this.all.push(place);
    this.cells.set(this.cell(place.point), place);
  }
}

const isInWindow = ({ x, y }: Point) =>
  x > -MARK_DISTANCE && y > -MARK_DISTANCE && x < innerWidth + MARK_DISTANCE && y < innerHeight + MARK_DISTANCE;

/** Zooms in on records until each can be tapped. Returns false if they are at the same place. */
type ComeNearer = (dots: Dot[]) => boolean;

/** Marks of records. Each shows its state by a sign, not only by colour. */
export class Dots {
  private records: Record[] = [];
  /** The record whose group the user has zoomed into last. */
  private approached?: Dot;

  constructor(private readonly layer: HTMLElement) {}

  show(dots: Dot[], comeNearer: ComeNearer = () => false): void {
    this.records = dots.map((dot) => {
      const button = document.createElement('button');
      const record: Record = { dot, button, crowd: [] };
      button.type = 'button';
      button.hidden = true;
      button.addEventListener('click', () => {
        const isCrowd = record.crowd.length > 1 && this.approached !== dot;
        this.approached = isCrowd ? dot : undefined;
        if (!isCrowd || !comeNearer(record.crowd)) callClient('getPosition', JSON.stringify(dot));
      });
      return record;
    });
    this.layer.replaceChildren(...this.records.map(({ button }) => button));
  }

  markHidden(isHidden: (dot: Dot) => boolean): void {
    for (const { dot, button, crowd } of this.records) {
      if (!button.hidden) button.classList.toggle('behind', !dot.selected && crowd.length === 1 && isHidden(dot));
    }
  }

  place(locate: Locate): void {
    const places = new Places();
    for (const record of this.records) {
      record.button.hidden = true;
      const point = locate(record.dot);
      if (!point || !isInWindow(point)) continue;
      const place = places.at(point);
      // The record for which the file was opened always has its own mark.
      if (place && !record.dot.selected) place.records.push(record);
      else places.take({ point, records: [record] });
    }
    for (const place of [...places.all]) this.fill(place, places);
  }

  private fill({ point: { x, y }, records }: Place, places: Places): void {
    const points = records.map((_, index) => ({ x: x + index * MARK_DISTANCE, y }));
    if (records.length <= MAX_IN_ROW && points.every((point, index) => !index || !places.at(point))) {
      for (const [index, record] of records.entries()) {
        const point = points[index] as Point;
        if (index) places.take({ point, records: [record] });
        this.draw(record, point, [record.dot]);
      }
      return;
    }
    const first = records[0] as Record;
    const crowd = records.map(({ dot }) => dot);
    if (first.dot.selected) {
      this.draw(first, { x, y }, [first.dot]);
      this.draw(records[1] as Record, { x: x + MARK_DISTANCE, y }, crowd.slice(1));
    } else this.draw(first, { x, y }, crowd);
  }

  private draw(record: Record, { x, y }: Point, crowd: Dot[]): void {
    const { dot, button } = record;
    if (record.crowd.length !== crowd.length) {
      const { text, sign } = kindOf(dot);
      const isCrowd = crowd.length > 1;
      button.className = isCrowd ? 'dot crowd' : dot.selected ? 'dot chosen' : 'dot';
      button.style.setProperty('--state', text);
      button.textContent = isCrowd ? (crowd.length > 99 ? '99+' : String(crowd.length)) : t(sign);
      button.setAttribute(
        'aria-label',
        isCrowd ? t('{{count}} 张单据，放大查看', { count: crowd.length }) : nameOf(dot),
      );
    }
    record.crowd = crowd;
    button.hidden = false;
    button.style.transform = `translate(${x}px, ${y}px)`;
  }
}
