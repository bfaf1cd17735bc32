/*
 * Tests the rules for early and repeated touches on a fake clock. `wait` moves
 * `performance.now()`, while each touch carries its own time, so a touch can be reported later
 * than it happened. The tested module keeps the last touch, press and appearance between calls,
 * also from one test to the next, so each test begins with a long wait that puts them out of
 * reach.
 */
import { acceptNextTap, callOnceInInterval, isTooEarly, noteAppearance, setNextAppearance } from '.';

beforeAll(() => jest.useFakeTimers());
afterAll(() => jest.useRealTimers());

const wait = (ms: number) => jest.advanceTimersByTime(ms);

interface Case {
  shownAfter: number;
  way?: 'automatic' | 'back';
  /**
   * Counted from the first touch, not from the appearance. With 500 and a `shownAfter` of 100, the
   * page has been visible for 400 ms, less than the 500 ms needed at the same position.
   */
  after: number;
  /**
   * The first touch is at 100, which is also the default. 200 is too far away to be the same
   * position for a thumb (limit 40), and 110 for a mouse (limit 3).
   */
  x?: number;
  by?: 'mouse' | 'aim';
}

/** A touch on a page, another page that appears `shownAfter` it, and a second touch. */
test.each<[string, Case, 'lost' | 'taken']>([
  ['the second half of a double tap', { shownAfter: 100, after: 250 }, 'lost'],
  ['a second tap because the page had not changed yet', { shownAfter: 100, after: 500 }, 'lost'],
  ['a tap at the same position after the user has seen the new page', { shownAfter: 100, after: 700 }, 'taken'],
  [
    'a tap at the same position soon after a page has opened automatically',
    { shownAfter: 100, way: 'automatic', after: 900 },
    'lost',
  ],
  ['a tap at another position before the new page appears', { shownAfter: 600, x: 200, after: 500 }, 'lost'],
  ['a tap at another position just after the new page appears', { shownAfter: 100, x: 200, after: 250 }, 'lost'],
  ['a later tap at another position of the new page', { shownAfter: 100, x: 200, after: 450 }, 'taken'],
  ['a second tap on the back button', { shownAfter: 50, way: 'back', after: 200 }, 'taken'],
  ['the second half of a double click', { shownAfter: 100, after: 250, by: 'mouse' }, 'lost'],
  ['a quick click after the mouse has moved', { shownAfter: 100, x: 110, after: 110, by: 'mouse' }, 'taken'],
  ['a click that is not the second one of a double click', { shownAfter: 100, after: 110, by: 'aim' }, 'taken'],
  ['a click before the new page appears', { shownAfter: 600, x: 110, after: 500, by: 'mouse' }, 'lost'],
])('%s', (_name, { shownAfter, way, x = 100, after, by }, expected) => {
  wait(10_000);
  const start = performance.now();
  expect(isTooEarly({ x: 100, y: 100, time: start })).toBe(false);
  wait(shownAfter);
  if (way) setNextAppearance(way);
  noteAppearance();
  // A busy device reports the touch only now.
  wait(1000);
  expect(isTooEarly({ x, y: 100, time: start + after }, by) ? 'lost' : 'taken').toBe(expected);
});

test('a tap counts as a duplicate by its own time, as long as the same page is on top', () => {
  const pressed: string[] = [];
  const press = (what: string, time: number) =>
    callOnceInInterval({ nativeEvent: { timestamp: time } as never }, () => pressed.push(what), what, 'bar');
  wait(10_000);
  const first = performance.now();
  press('A', first);
  // The other taps are reported late.
  wait(2000);
  // 80 ms after A is within the 150 ms for a button of the same group. Ignored taps are not
  // stored, so the next A, at 300 of 600 ms, is also measured from the first one.
  press('B', first + 80);
  press('A', first + 300);
  expect(pressed.splice(0)).toEqual(['A']);
  press('B', first + 350);
  // B was the last button, so the 150 ms count here and not the 600 ms for the same button.
  press('A', first + 700);
  expect(pressed.splice(0)).toEqual(['B', 'A']);
  // Without this, the next A would be lost, as it follows the last one by 50 ms.
  acceptNextTap();
  press('A', first + 750);
  noteAppearance();
  press('A', performance.now() + 1);
  expect(pressed).toEqual(['A', 'A']);
});

test("if a phone's touch clock had stopped, the time of the report counts", () => {
  wait(3_600_000);
  noteAppearance();
  // Ten minutes behind the clock is more than the 5000 ms accepted as a delay, so the touch counts
  // as made now, 0 ms after the appearance.
  const touch = { x: 100, y: 100, time: performance.now() - 600_000 };
  expect(isTooEarly(touch)).toBe(true);
  wait(1000);
  expect(isTooEarly({ ...touch, time: touch.time + 1000 })).toBe(false);
});
