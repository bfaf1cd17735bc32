import { readdirSync, readFileSync } from 'node:fs';
import { join, posix } from 'node:path';

/** From the ground up; a folder may use those before it. */
const layers = ['platform', 'core', 'widgets', 'services', 'offline', 'rights', 'bridge', 'pages', 'trial', 'app'];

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
  // Tables of every request, for those who look one up by its name: a page that used them would load them all.
  if (layer === 'pages' && ['services/API', 'services/SERVICE'].includes(to)) return true;
  if (layer !== usedLayer) return layers.indexOf(usedLayer) > layers.indexOf(layer);
  return layer === 'pages' && usedFeature !== feature && usedFeature !== 'common';
};

test('layers use only those below them, and features only what they share', () => {
  expect(files.length).toBeGreaterThan(500);
  const wrong = files.flatMap((file) =>
    importsOf(file)
      .filter((path) => isForbidden(file, path))
      .map((path) => `${file} -> ${path}`),
  );
  expect(wrong).toEqual([]);
});
