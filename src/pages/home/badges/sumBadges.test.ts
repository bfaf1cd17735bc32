/*
 * Checks in a single sum how sumBadges treats different kinds of counters.
 */
import { sumBadges } from './sumBadges';

const entry = (badgeKey: string, data?: number | string, platForm?: string) => ({ badgeKey, data, platForm });

test("a tab's badge is the sum of the whole numbers that count for the phone client", () => {
  const badges = {
    a: entry('a', 3, 'all'),
    b: entry('b', '5'),
    c: entry('c', 9, 'web'),
    d: entry('d', 2.9),
    e: entry('e', -4),
    f: entry('f', 'many'),
    g: entry('g'),
    other: entry('other', 100),
  };
  // 3 + 5 + 2 = 10. Entry c is for the web, "0-4" and "0many" parse to 0, and g and the unknown
  // key count as 0.
  expect(sumBadges(badges, ['a', 'b', 'c', 'd', 'e', 'f', 'g', 'unknown'])).toBe(10);
});
