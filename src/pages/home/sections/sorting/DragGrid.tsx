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
  /** Draws a cell; it leaves the touches to the grid, but for buttons of its own. */
  renderItem: (item: Item, index: number) => ReactNode;
  onPressItem?: (item: Item) => void;
  /** Gets all items in their new order. Without it nothing can be dragged. */
  onSort?: (items: Item[]) => void;
  onDragStart?: () => void;
  onDragEnd?: () => void;
}

interface Held {
  id: Id;
  /** All items as they lay before, and as they would lie if it were let go now. */
  before: Id[];
  order: Id[];
  /** Where the cell is drawn, and where it lay when it was picked up. */
  position: Animated.ValueXY;
  origin: Point;
  /** Where the finger began to move, and where it is. */
  start?: Point;
  finger?: Point;
  /** How far the page has scrolled below the finger. */
  scrolled: number;
  isMoving: boolean;
}

/** Where the finger would have the cell, also beside the grid. */
const wanted = ({ origin, start, finger, scrolled }: Held): Point | undefined =>
  start && finger && { x: origin.x + finger.x - start.x, y: origin.y + finger.y - start.y + scrolled };

/** Cells in rows. One that is held for a moment follows the finger, and the others make room for it. */
export function DragGrid<Item extends { id?: Id }>(props: Props<Item>) {
  const { items, cell, renderItem, onPressItem, onSort } = props;
  const given = items.map(({ id }) => id ?? '');
  const [shown, setShown] = useState({ given, order: given });
  const [heldId, setHeldId] = useState<Id>();
  const held = useRef<Held>(undefined);
  const scroller = useContext(ScrollerContext);
  const hold = useMemo(() => holdTouches(() => held.current !== undefined), []);

  // What the user has put in order stays so until the items themselves change.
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

  /** Without a pointer, the arrow keys move a cell, but not one that is there to be opened. */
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
