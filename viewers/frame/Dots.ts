import { stateTag } from '#/core/tokens';
import { tell } from '../client';
import type { Dot } from '../records';

interface Point {
  x: number;
  y: number;
}

/** Where something lies in the window; nothing when it cannot be seen. */
type Locate = (dot: Dot) => Point | undefined;

const kinds = {
  act: { ...stateTag.act, sign: '改', states: ['unrectified', 'delayed', 'notStandard', 'unqualified'] },
  waiting: { ...stateTag.waiting, sign: '查', states: ['unreviewed', 'delayedUnreviewed'] },
  done: { ...stateTag.done, sign: '✓', states: ['reviewed', 'accepted', 'standard', 'qualified', 'inspected'] },
  draft: { ...stateTag.draft, sign: '…', states: ['staged', 'edit'] },
  /** A place alone, without a record. */
  place: { ...stateTag.act, sign: '●', states: [''] },
};

const kindOf = ({ qcState = '' }: Dot) =>
  Object.values(kinds).find(({ states }) => states.includes(qcState)) ?? kinds.draft;

const nameOf = ({ inspectionId, facilityId, id }: Dot) => {
  const number = inspectionId ?? facilityId ?? id;
  return number === undefined ? '所选位置' : `单据 ${number}`;
};

const apart = 38;

/** Records at their places: a sign and not only a colour tells what is to be done. */
export class Dots {
  private buttons: { dot: Dot; button: HTMLButtonElement }[] = [];

  constructor(private readonly layer: HTMLElement) {}

  show(dots: Dot[]): void {
    this.buttons = dots.map((dot) => {
      const { text, sign } = kindOf(dot);
      const button = document.createElement('button');
      button.type = 'button';
      button.className = dot.selected ? 'dot chosen' : 'dot';
      button.hidden = true;
      button.style.setProperty('--state', text);
      button.textContent = sign;
      button.setAttribute('aria-label', nameOf(dot));
      button.addEventListener('click', () => tell('getPosition', JSON.stringify(dot)));
      return { dot, button };
    });
    this.layer.replaceChildren(...this.buttons.map(({ button }) => button));
  }

  markHidden(isHidden: (dot: Dot) => boolean): void {
    for (const { dot, button } of this.buttons) {
      if (!button.hidden) button.classList.toggle('behind', !dot.selected && isHidden(dot));
    }
  }

  place(locate: Locate): void {
    const taken: Point[] = [];
    for (const { dot, button } of this.buttons) {
      const point = locate(dot);
      button.hidden = !point;
      if (!point) continue;
      // Records of one place stand side by side, each to be hit by itself.
      while (taken.some(({ x, y }) => Math.abs(x - point.x) < apart / 2 && Math.abs(y - point.y) < apart / 2)) {
        point.x += apart;
      }
      taken.push(point);
      button.style.transform = `translate(${point.x}px, ${point.y}px)`;
    }
  }
}
