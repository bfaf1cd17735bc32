import { callOnceInInterval, cameIntoSight, comesNext, hasLooked, isTooEarly } from '.';

beforeAll(() => jest.useFakeTimers());
afterAll(() => jest.useRealTimers());

const wait = (ms: number) => jest.advanceTimersByTime(ms);

interface Case {
  shownAfter: number;
  way?: 'automatic' | 'back';
  after: number;
  x?: number;
  by?: 'mouse' | 'aim';
}

/** A touch on a page, another page that appears `shownAfter` it, and a second touch. */
test.each<[string, Case, 'lost' | 'taken']>([
  ['the second half of a double tap', { shownAfter: 100, after: 250 }, 'lost'],
  ['a thumb that taps again because nothing had happened yet', { shownAfter: 100, after: 500 }, 'lost'],
  ['the same place, once the new page has been read', { shownAfter: 100, after: 700 }, 'taken'],
  [
    'the same place, where the new page has opened by itself',
    { shownAfter: 100, way: 'automatic', after: 900 },
    'lost',
  ],
  ['another finger, before the new page was there', { shownAfter: 600, x: 200, after: 500 }, 'lost'],
  ['another finger, as the new page comes', { shownAfter: 100, x: 200, after: 250 }, 'lost'],
  ['another place of the new page', { shownAfter: 100, x: 200, after: 450 }, 'taken'],
  ['back once more', { shownAfter: 50, way: 'back', after: 200 }, 'taken'],
  ['the second half of a double click', { shownAfter: 100, after: 250, by: 'mouse' }, 'lost'],
  ['a mouse that has moved, however quick', { shownAfter: 100, x: 110, after: 110, by: 'mouse' }, 'taken'],
  ['a mouse that says it was aimed', { shownAfter: 100, after: 110, by: 'aim' }, 'taken'],
  ['a mouse that was quicker than the new page', { shownAfter: 600, x: 110, after: 500, by: 'mouse' }, 'lost'],
])('%s', (_name, { shownAfter, way, x = 100, after, by }, expected) => {
  wait(10_000);
  const start = performance.now();
  expect(isTooEarly({ x: 100, y: 100, time: start })).toBe(false);
  wait(shownAfter);
  if (way) comesNext(way);
  cameIntoSight();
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
  press('B', first + 80);
  press('A', first + 300);
  expect(pressed.splice(0)).toEqual(['A']);
  press('B', first + 350);
  press('A', first + 700);
  expect(pressed.splice(0)).toEqual(['B', 'A']);
  hasLooked();
  press('A', first + 750);
  cameIntoSight();
  press('A', performance.now() + 1);
  expect(pressed).toEqual(['A', 'A']);
});

test("if a phone's touch clock had stopped, the time of the report counts", () => {
  wait(3_600_000);
  cameIntoSight();
  const touch = { x: 100, y: 100, time: performance.now() - 600_000 };
  expect(isTooEarly(touch)).toBe(true);
  wait(1000);
  expect(isTooEarly({ ...touch, time: touch.time + 1000 })).toBe(false);
});
