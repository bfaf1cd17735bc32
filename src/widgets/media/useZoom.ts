/*
 * Turns pointer and wheel events into taps, long presses and changes of a `Zoom`. The state lives
 * in refs, and `apply` writes the transform straight to the element's style, so a gesture needs no
 * React render to be visible. Pointer down resets `start` and the long press timer, moves update
 * `fingers`, and pointer up decides whether it was a tap. The returned ref and handlers belong on
 * the same element, and its parent supplies the area that limits the movement.
 */
import { type PointerEvent, useEffect, useRef } from 'react';
import { enlarge, move, type Point, whole, type Zoom } from './zoomState';

const DOUBLE_TAP = 250;
const LONG_PRESS = 500;
const STILL = 8;

interface Handlers {
  onTap?: () => void;
  onLongPress?: () => void;
}

const middle = (points: Point[]): Point => ({
  x: points.reduce((sum, { x }) => sum + x, 0) / points.length,
  y: points.reduce((sum, { y }) => sum + y, 0) / points.length,
});
const spread = ([a, b]: Point[]) => (a && b ? Math.hypot(a.x - b.x, a.y - b.y) : 0);

/** Zooms and moves a DOM element with fingers, mouse or wheel, and reports single taps and long presses. */
export function useZoom({ onTap, onLongPress }: Handlers, shown: boolean) {
  const element = useRef<HTMLDivElement>(null);
  const zoom = useRef(whole);
  const fingers = useRef(new Map<number, Point>());
  const start = useRef<Point & { moved: boolean }>({ x: 0, y: 0, moved: true });
  const tapTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const pressTimer = useRef<ReturnType<typeof setTimeout>>(undefined);

  // Measures the parent, because the element's own rectangle changes with the transform.
  const place = () => element.current?.parentElement?.getBoundingClientRect() ?? new DOMRect(0, 0, 1, 1);
  const apply = (next: Zoom) => {
    zoom.current = next;
    const style = element.current?.style;
    if (!style) return;
    style.transform = `translate(${next.x}px, ${next.y}px) scale(${next.scale})`;
    // While the page is not enlarged, the pager handles horizontal swipes.
    style.touchAction = next.scale > 1 ? 'none' : 'pan-x';
  };
  const fromMiddle = ({ x, y }: Point): Point => {
    const { left, top, width, height } = place();
    return { x: x - left - width / 2, y: y - top - height / 2 };
  };
  const enlargeAt = (factor: number, at: Point) => apply(enlarge(zoom.current, factor, fromMiddle(at), place()));

  useEffect(() => {
    const target = element.current;
    if (!target) return;
    // React registers wheel listeners as passive, so they could not stop the page from scrolling.
    const onWheel = (event: WheelEvent) => {
      // A mainly horizontal wheel movement keeps its default effect while the page is not
      // enlarged.
      if (Math.abs(event.deltaX) > Math.abs(event.deltaY) && zoom.current.scale === 1) return;
      event.preventDefault();
      // With the exponential, equal steps up and down cancel out within the scale limits: a
      // `deltaY` of -100 enlarges by about 1.4, and 100 divides by the same number.
      enlargeAt(Math.exp(-event.deltaY / 300), event);
    };
    target.addEventListener('wheel', onWheel, { passive: false });
    return () => target.removeEventListener('wheel', onWheel);
  });
  // Without a dependency list this runs after each render, so a page that is no longer shown loses
  // its enlargement.
  useEffect(() => {
    if (!shown) apply(whole);
  });
  useEffect(
    () => () => {
      clearTimeout(tapTimer.current);
      clearTimeout(pressTimer.current);
    },
    [],
  );

  const tap = (at: Point) => {
    if (tapTimer.current !== undefined) {
      clearTimeout(tapTimer.current);
      tapTimer.current = undefined;
      if (zoom.current.scale > 1) apply(whole);
      else enlargeAt(2.5, at);
      return;
    }
    // A single tap has to wait 250 ms, because a second tap in that time cancels it and toggles
    // the zoom instead.
    tapTimer.current = setTimeout(() => {
      tapTimer.current = undefined;
      onTap?.();
    }, DOUBLE_TAP);
  };

  const onPointerDown = (event: PointerEvent<HTMLDivElement>) => {
    if (event.button !== 0) return;
    const at = { x: event.clientX, y: event.clientY };
    fingers.current.set(event.pointerId, at);
    // A second finger sets `moved` at once, so a pinch ends in neither a tap nor a long press.
    start.current = { ...at, moved: fingers.current.size > 1 };
    clearTimeout(pressTimer.current);
    pressTimer.current = setTimeout(() => {
      if (start.current.moved || fingers.current.size !== 1) return;
      // Keeps the release after a long press from counting as a tap.
      start.current.moved = true;
      onLongPress?.();
    }, LONG_PRESS);
  };
  const onPointerMove = (event: PointerEvent<HTMLDivElement>) => {
    const before = [...fingers.current.values()];
    // Skips pointers that were not pressed here, such as a hovering mouse. It also guarantees that
    // `middle` never divides by zero points.
    if (!fingers.current.has(event.pointerId)) return;
    fingers.current.set(event.pointerId, { x: event.clientX, y: event.clientY });
    const after = [...fingers.current.values()];
    const [from, to] = [middle(before), middle(after)];
    if (Math.hypot(event.clientX - start.current.x, event.clientY - start.current.y) > STILL)
      start.current.moved = true;
    if (!start.current.moved) return;
    // Fingers that go from 100 px to 150 px apart enlarge by 1.5. The `|| 1` prevents a division
    // by zero if both were at one point.
    if (before.length > 1) enlargeAt(spread(after) / (spread(before) || 1), to);
    if (zoom.current.scale > 1) apply(move(zoom.current, { x: to.x - from.x, y: to.y - from.y }, place()));
  };
  const onPointerUp = (event: PointerEvent<HTMLDivElement>) => {
    clearTimeout(pressTimer.current);
    // `delete` returns false for a pointer that was already cancelled or has left, so its release
    // is no tap.
    if (fingers.current.delete(event.pointerId) && !start.current.moved) tap({ x: event.clientX, y: event.clientY });
  };
  const onPointerCancel = (event: PointerEvent<HTMLDivElement>) => {
    clearTimeout(pressTimer.current);
    fingers.current.delete(event.pointerId);
  };
  return {
    ref: element,
    onPointerDown,
    onPointerMove,
    onPointerUp,
    onPointerCancel,
    onPointerLeave: onPointerCancel,
  };
}
