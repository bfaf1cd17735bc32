import type { TextInput } from 'react-native';
import { t } from '#/core/i18n';
import { Toast } from '#/widgets/overlay/Toast';
import { isMeasured, isMissing, needsDesignValue, readingsOf } from '../judging';
import { type DeviceReading, readingIn } from './deviceReading';
import type { ItemInput } from './ItemInput';
import { typedNumber } from './typedNumber';

/** The position of a field for a reading. */
export interface CellPlace {
  area: string;
  point: number;
  /** The index of the reading, if the point has several. */
  index?: number;
}

const keyOf = ({ area, point, index = 0 }: CellPlace) => `${area}_${point}_${index}`;

/** Moves the focus from one reading to the next, so that the user doesn't have to look for the field. */
export class CellFocus {
  private readonly cells = new Map<string, TextInput>();
  private readonly listeners = new Set<() => void>();
  /** The key of a field that will get the focus once it is drawn. */
  private awaited = '';
  /** The current field. It is set before the field itself gets the focus, because a device may send readings faster. */
  current: CellPlace | undefined;

  constructor(
    private readonly input: ItemInput,
    /** The number of readings per point. */
    private readonly readings: number,
  ) {}

  subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  register(place: CellPlace, cell: TextInput | null): void {
    const key = keyOf(place);
    if (cell) this.cells.set(key, cell);
    else this.cells.delete(key);
    if (cell && key === this.awaited) this.focus(place);
  }

  noteFocus(place: CellPlace): void {
    // The user has chosen a field, so don't move the focus to the awaited one.
    this.awaited = '';
    this.current = place;
    this.notify();
  }

  noteBlur(place: CellPlace): void {
    if (!this.current || keyOf(this.current) !== keyOf(place)) return;
    this.current = undefined;
    this.notify();
  }

  /** Focuses the first missing reading when an item is opened. */
  focusFirstMissing(): void {
    const { item, designValue, areas, pointCount } = this.input;
    if (needsDesignValue(item) && isMissing(designValue)) return;
    const places = areas.flatMap(({ key: area }) =>
      Array.from({ length: pointCount * this.readings }, (_, place) => ({
        area,
        point: Math.floor(place / this.readings),
        index: place % this.readings,
      })),
    );
    const first = places.find(({ area, point, index }) =>
      isMissing(readingsOf(this.input.pointOf(area, point))[index]),
    );
    if (first) this.focus(first);
  }

  focusNext(place: CellPlace): void {
    const following = this.placeAfter(place);
    if (following) {
      this.focus(following);
      return;
    }
    this.noteBlur(place);
    this.cells.get(keyOf(place))?.blur();
  }

  /** Puts the reading of a connected device into the current field. */
  enterReading(reading: DeviceReading): void {
    const place = this.current;
    if (!place) return;
    const text = readingIn(this.input.item.standard?.unit || 'm', reading);
    if (text === undefined) {
      Toast.info(t('无法换算测量设备的单位“{{unit}}”，请切换为米或毫米', { unit: reading.unit ?? '' }));
      return;
    }
    const value = typedNumber(text);
    if (value !== undefined) this.input.setReading(place.area, place.point, value, place.index);
    this.focusNext(place);
  }

  /**
   * The field after this one. After the last reading, an area is added. If the last field is empty, the item is done.
   */
  private placeAfter({ area, point, index = 0 }: CellPlace): CellPlace | undefined {
    const { areas, pointCount } = this.input;
    if (index + 1 < this.readings) return { area, point, index: index + 1 };
    if (point + 1 < pointCount) return { area, point: point + 1 };
    const following = areas[areas.findIndex(({ key }) => key === area) + 1]?.key;
    const added = following ?? (isMeasured(this.input.pointOf(area, point)) ? this.input.addOfferedArea() : undefined);
    return added === undefined ? undefined : { area: added, point: 0 };
  }

  private focus(place: CellPlace): void {
    const cell = this.cells.get(keyOf(place));
    if (cell || this.current) this.noteFocus(place);
    this.awaited = cell ? '' : keyOf(place);
    cell?.focus();
  }

  private notify(): void {
    for (const listener of [...this.listeners]) listener();
  }
}
