/*
 * Checks that repeated marks all disappear while the other fields stay as they are.
 */
import { withoutMarks } from './withoutMarks';

test('file names lose the highlighting marks of the server', () => {
  const name = "<span class='highlight-search'>一</span>层平面<span class='highlight-search'>一</span>.dwg";
  expect(withoutMarks({ fileId: 1, name })).toEqual({ fileId: 1, name: '一层平面一.dwg' });
});
