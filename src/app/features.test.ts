import '#/platform/testing/browserStorage';
import { features } from './features';

test.each(['pages', 'views', 'reducers'] as const)('no two features register %s with the same name', (kind) => {
  const names = features.flatMap((feature) => Object.keys(feature[kind]));
  expect(names.filter((name, index) => names.indexOf(name) !== index)).toEqual([]);
});
