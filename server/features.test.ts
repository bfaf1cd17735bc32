import { featureMenu, modules } from './data/features';
import { projectMenu } from './data/menus';
import { loadRoutes } from './routes';

/** With duplicates, the server would use only one of them, and the reason would be hard to find. */
test.each([
  ['menu entry', [...projectMenu, ...featureMenu].map(([id]) => id)],
  ['module number', modules.map(({ id }) => id)],
  ['module code', modules.map(({ code }) => code)],
  ['address', loadRoutes(true).map(({ method, pattern }) => `${method} ${pattern.replace(/:\w+/g, ':')}`)],
])('no two features of the demo use the same %s', (_kind, names) => {
  expect(names.length).toBeGreaterThan(0);
  expect(names.filter((name, index) => names.indexOf(name) !== index)).toEqual([]);
});
