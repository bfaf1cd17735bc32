import type { TextInput } from 'react-native';
import type { ItemInput } from './ItemInput';

/** A field for one reading. */
export interface CellPlace {
  area: string;
  point: number;
  /** Of several readings of one point. */
  index?: number;
}

const keyOf = ({ area, point, index = 0 }: CellPlace) => `${area}_${point}_${index}`;

/** Leads from one reading to the next, so that whoever measures need not look for the field. */
export class CellFocus {
  private readonly cells = new Map<string, TextInput>();
  private readonly listeners = new Set<() => void>();
  /** Where the user types. */
  current: CellPlace | undefined;

  constructor(
    private readonly input: ItemInput,
    /** How many readings a point takes. */
    private readonly readings: number,
  ) {}

  subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  hold(place: CellPlace, cell: TextInput | null): void {
    if (cell) this.cells.set(keyOf(place), cell);
    else this.cells.delete(keyOf(place));
  }

  enter(place: CellPlace): void {
    this.current = place;
    this.tell();
  }

  leave(place: CellPlace): void {
    if (!this.current || keyOf(this.current) !== keyOf(place)) return;
    this.current = undefined;
    this.tell();
  }

  next({ area, point, index = 0 }: CellPlace): void {
    const { areas, pointCount } = this.input;
    const following = areas[areas.findIndex(({ key }) => key === area) + 1]?.key;
    let place: CellPlace = { area, point: point + 1 };
    if (index + 1 < this.readings) place = { area, point, index: index + 1 };
    else if (point + 1 >= pointCount) place = { area: following ?? '', point: 0 };
    const cell = this.cells.get(keyOf(place));
    if (cell) cell.focus();
    else this.cells.get(keyOf({ area, point, index }))?.blur();
  }

  private tell(): void {
    for (const listener of [...this.listeners]) listener();
  }
}
