/*
 * Checks icon lookup in two ways: by scanning the source code for icon names that have no picture,
 * and by calling the lookup functions with sample names and a theme.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { AppTheme } from '#/core/theme';
import { loadIcon, loadIconV5 } from './icons';

/**
 * Two folders up, so the scan covers all of `src`, including the tests.
 */
const sources = join(__dirname, '../..');

test('every icon name in the code has a picture', () => {
  const files = readdirSync(sources, { recursive: true, encoding: 'utf8' }).filter((path) => /\.tsx?$/.test(path));
  // Finds only complete names in single quotes and drops the ".png". Names put together at run
  // time are not checked.
  const named = files.flatMap((path) =>
    [
      ...readFileSync(join(sources, path), 'utf8').matchAll(
        /'((?:blue_|white_)?icon5?_\w+|(?:empty|file)_\w+)(?:\.png)?'/g,
      ),
    ].map(([, name]) => name),
  );
  // Without this, a wrong folder or pattern would find no names and the next check would pass on
  // an empty list.
  expect(named.length).toBeGreaterThan(150);
  expect(named.filter((name) => !loadIcon(name))).toEqual([]);
});

test.each([
  { name: 'icon_back_white.png', found: loadIcon('icon_back_white') },
  { name: 'HTTPS://a.b/c.png', found: { uri: 'HTTPS://a.b/c.png' } },
  { name: 'no_such_icon.png', found: undefined },
  { name: '', found: undefined },
])('"$name" returns its picture or the fallback', ({ name, found }) => {
  const fallback = { uri: 'fallback' };
  // A known name or an address ignores the fallback. The unknown and the empty name return it.
  expect(loadIcon(name, fallback)).toEqual(found ?? fallback);
  expect(loadIcon(name)).toEqual(found);
});

// The keys of `themeIcons` end in ".png", while callers may leave the ending out. A name without
// an entry, like the last one here, keeps its normal picture.
test("a theme's own version of an icon is shown if the caller wants it", () => {
  AppTheme.set({ themeConfig: { themeIcons: { 'icon_main_mine.png': 'blue_icon_main_mine.png' } } });
  expect(loadIconV5('icon_main_mine.png')).toBe(loadIcon('blue_icon_main_mine'));
  expect(loadIconV5('icon_main_mine.png', undefined, false)).toBe(loadIcon('icon_main_mine'));
  expect(loadIconV5('icon_back_white')).toBe(loadIcon('icon_back_white'));
});
