import { featureMenu, modules } from './data/features';
import { projectMenu } from './data/menus';
import { loadRoutes } from './routes';

/** Of two equal ones the server would answer with either, and nobody would know why the other is never seen. */
test.each([
  ['menu entry', [...projectMenu, ...featureMenu].map(([id]) => id)],
  ['module number', modules.map(({ id }) => id)],
  ['module code', modules.map(({ code }) => code)],
  ['address', loadRoutes(true).map(({ method, pattern }) => `${method} ${pattern.replace(/:\w+/g, ':')}`)],
])('no two features of the demo take the same %s', (_kind, names) => {
  expect(names.length).toBeGreaterThan(0);
  expect(names.filter((name, index) => names.indexOf(name) !== index)).toEqual([]);
});
