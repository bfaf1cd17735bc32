/*
 * Checks that catalogues sharing one name keep their own last choices.
 */
import '#/platform/testing/browserStorage';
import { lastUsedIn, rememberUsed } from './lastUsedItems';

const items = (start: number) => Array.from({ length: 9 }, (_, index) => ({ id: start + index }));

test('choices in one catalogue do not replace the last ones of another catalogue under the same name', () => {
  const [structure, decoration] = [items(100), items(200)];
  // Nine later choices follow ids 100 to 104; of these five, the oldest exceeds the four shown.
  for (const chosen of [...structure.slice(0, 5), ...decoration]) rememberUsed('quality', [chosen]);
  expect(lastUsedIn('quality', structure).map(({ id }) => id)).toEqual([104, 103, 102, 101]);
});
