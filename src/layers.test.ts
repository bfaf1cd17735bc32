import { readdirSync, readFileSync } from 'node:fs';
import { join, posix } from 'node:path';

/** From the ground up; a folder may use those before it. */
const layers = [
  'platform',
  'core',
  'widgets',
  'transport',
  'services',
  'offline',
  'rights',
  'bridge',
  'media',
  'choosers',
  'preview',
  'forms',
  'records',
  'shell',
  'bills',
  'pages',
  'trial',
  'app',
];

const files = readdirSync(__dirname, { recursive: true, encoding: 'utf8' })
  .map((path) => path.replaceAll('\\', '/'))
  .filter((path) => /(?<!\.test)\.tsx?$/.test(path));

/** What a file imports, as paths below src/, however they are written. */
const importsOf = (file: string): string[] => {
  const text = readFileSync(join(__dirname, file), 'utf8');
  const found = text.matchAll(/(?:from|import|import\(|require\()\s*(['"`])((?:#|\.)[^'"`]*)\1/g);
  return [...found].map(([, , path = '']) =>
    path.startsWith('#/') ? path.slice(2) : posix.join(posix.dirname(file), path),
  );
};

const isForbidden = (from: string, to: string): boolean => {
  const [layer = '', feature] = from.split('/');
  const [usedLayer = '', usedFeature] = to.split('/');
  // What a device cannot do is said in the user's language, too.
  if (usedLayer === '..' || to === 'core/i18n') return false;
  // Tables of every request, for those who look one up by its name: who used them would load them all.
  if (['services/API', 'services/SERVICE'].includes(to)) return true;
  if (layer !== usedLayer) return layers.indexOf(usedLayer) > layers.indexOf(layer);
  return layer === 'pages' && usedFeature !== feature;
};

test('layers use only those below them, and no feature uses another', () => {
  expect(files.length).toBeGreaterThan(500);
  const wrong = files.flatMap((file) =>
    importsOf(file)
      .filter((path) => isForbidden(file, path))
      .map((path) => `${file} -> ${path}`),
  );
  expect(wrong).toEqual([]);
});

/** The folder or file of its layer to which a path leads; among the pages, that of its feature. */
const partOf = (path: string): string =>
  path
    .split('/')
    .slice(0, path.startsWith('pages/') ? 3 : 2)
    .join('/')
    .replace(/(\.web)?\.tsx?$/, '');

/** What is left when whatever uses nothing else, or is used by nothing else, is taken away again and again. */
const circles = (arrows: string[][]): string[][] => {
  const inner = arrows.filter(
    ([from, to]) => arrows.some(([user]) => user === to) && arrows.some(([, used]) => used === from),
  );
  return inner.length === arrows.length ? arrows : circles(inner);
};

test('the folders of a layer, and of a feature, use each other in one direction', () => {
  // The device's functions need each other.
  const held = files.filter((file) => !file.startsWith('platform/'));
  const arrows = held.flatMap((file) =>
    importsOf(file)
      .map((path) => [partOf(file), partOf(path)])
      .filter(([from = '', to = '']) => from !== to && from.split('/')[0] === to.split('/')[0]),
  );
  expect(arrows.length).toBeGreaterThan(200);
  expect(circles(arrows)).toEqual([]);
});

test('no two modules differ only by upper and lower case, because macOS would load the wrong one', () => {
  const modules = [...new Set(files.map((file) => file.replace(/(\.(web|android))?\.tsx?$/, '')))];
  const lower = modules.map((name) => name.toLowerCase());
  expect(modules.filter((_name, index) => lower.indexOf(lower[index] ?? '') !== index)).toEqual([]);
});
