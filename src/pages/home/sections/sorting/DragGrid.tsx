import { type ReactNode, useContext, useMemo, useRef, useState } from 'react';
import { type Animated, type GestureResponderEvent, View } from 'react-native';
import type { Id } from '#/core/ids';
import { vibrate } from '#/platform/shell';
import { DragCell } from './DragCell';
import { holdTouches } from './holdTouches';
import { type CellSize, moveTo, type Point, placeAt, pointOf, within } from './places';
import { ScrollerContext } from './SortingScrollView';

interface Props<Item> {
  items: readonly Item[];
  cell: CellSize;
  /** Draws the content of a cell. Only its own buttons may handle touches. */
  renderItem: (item: Item, index: number) => ReactNode;
  onPressItem?: (item: Item) => void;
  /** Called with all items in their new order. Without it, items can't be dragged. */
  onSort?: (items: Item[]) => void;
  onDragStart?: () => void;
  onDragEnd?: () => void;
}

interface Held {
  id: Id;
  /** The order before the drag, and the order if the item were dropped now. */
  before: Id[];
  order: Id[];
  /** The current position of the cell, and the one where the drag began. */
  position: Animated.ValueXY;
  origin: Point;
  /** Where the finger began to move, and where it is now. */
  start?: Point;
  finger?: Point;
  /** How far the page has scrolled during the drag. */
  scrolled: number;
  isMoving: boolean;
}

/** The position of the cell under the finger. It may be outside the grid. */
const wanted = ({ origin, start, finger, scrolled }: Held): Point | undefined =>
  start && finger && { x: origin.x + finger.x - start.x, y: origin.y + finger.y - start.y + scrolled };

/** A grid of cells that can be sorted. After a long press a cell follows the finger and the others make room for it. */
export function DragGrid<Item extends { id?: Id }>(props: Props<Item>) {
  const { items, cell, renderItem, onPressItem, onSort } = props;
  const given = items.map(({ id }) => id ?? '');
  const [shown, setShown] = useState({ given, order: given });
  const [heldId, setHeldId] = useState<Id>();
  const held = useRef<Held>(undefined);
  const scroller = useContext(ScrollerContext);
  const hold = useMemo(() => holdTouches(() => held.current !== undefined), []);

  // Keeps the user's order until the items themselves change.
  if (shown.given.join() !== given.join()) setShown({ given, order: given });
  const { order } = shown;
  const lastRow = pointOf(items.length - 1, cell).y;

  const pickUp = (id: Id, position: Animated.ValueXY) => {
    const origin = pointOf(order.indexOf(id), cell);
    held.current = { id, before: order, order, position, origin, scrolled: 0, isMoving: false };
    setHeldId(id);
    vibrate();
    props.onDragStart?.();
    scroller?.hold((distance) => {
      const now = held.current;
      const y = now && wanted(now)?.y;
      if (!now || y === undefined || (distance > 0 ? y >= lastRow : y <= 0)) return false;
      now.scrolled += distance;
      follow();
      return true;
    });
  };

  const follow = () => {
    const now = held.current;
    const point = now && wanted(now);
    if (!now || !point) return;
    const { id, position } = now;
    position.setValue({ x: within(point.x, (cell.columns - 1) * cell.width), y: within(point.y, lastRow) });
    const place = placeAt(point, cell, given.length);
    if (now.order[place] === id) return;
    now.order = moveTo(now.order, id, place);
    setShown({ given, order: now.order });
  };

  const onMove = ({ nativeEvent }: GestureResponderEvent) => {
    if (!held.current) return;
    const finger = { x: nativeEvent.pageX, y: nativeEvent.pageY };
    held.current.start ??= finger;
    held.current.finger = finger;
    scroller?.follow(finger.y);
    follow();
  };

  const report = (sorted: Id[]) => onSort?.(sorted.flatMap((id) => items.find((item) => item.id === id) ?? []));

  /** Lets users without a pointer move a cell with the arrow keys. Not available for cells that open something. */
  const step = (id: Id, key: string) => {
    const { columns } = cell;
    const distance = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -columns, ArrowDown: columns }[key];
    const place = order.indexOf(id) + (distance ?? 0);
    if (!distance || place < 0 || place >= order.length) return;
    const sorted = moveTo(order, id, place);
    setShown({ given, order: sorted });
    report(sorted);
  };

  const drop = () => {
    if (!held.current) return;
    const { before, order: sorted } = held.current;
    held.current = undefined;
    setHeldId(undefined);
    scroller?.release();
    props.onDragEnd?.();
    if (sorted !== before) report(sorted);
  };

  const takeOver = () => {
    if (held.current) held.current.isMoving = true;
    return held.current !== undefined;
  };

  return (
    <View
      ref={hold}
      style={{ height: Math.ceil(items.length / cell.columns) * cell.height }}
      onMoveShouldSetResponderCapture={takeOver}
      onResponderTerminationRequest={() => false}
      onResponderMove={onMove}
      onResponderRelease={drop}
      onResponderTerminate={drop}
    >
      {items.map((item, index) => {
        const id = item.id ?? '';
        return (
          <DragCell
            key={id}
            {...pointOf(order.indexOf(id), cell)}
            size={cell}
            isHeld={id === heldId}
            onPress={onPressItem && (() => onPressItem(item))}
            onPickUp={onSort && ((position) => pickUp(id, position))}
            onLetGo={() => !held.current?.isMoving && drop()}
            onArrow={onSort && !onPressItem ? (key) => step(id, key) : undefined}
          >
            {renderItem(item, index)}
          </DragCell>
        );
      })}
    </View>
  );
}
