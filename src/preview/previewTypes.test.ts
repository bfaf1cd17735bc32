/*
 * Checks how the type a file was opened as and its name together decide the type it is shown as.
 */
import { convertPreviewType, type PreviewType } from './previewTypes';

// A relevant type survives only for its own kind: a.dwg opened as `relevant_model` becomes a plain
// `drawing`.
test.each<[PreviewType, string | undefined, PreviewType]>([
  ['model', 'plan.pdf', 'pdf'],
  ['drawing', 'tower.rvt', 'model'],
  ['doc', 'site.DWG', 'drawing'],
  ['doc', 'rvt-review.pdf', 'pdf'],
  ['relevant_model', 'a.dwg', 'drawing'],
  ['relevant_model', '1号楼.RVT', 'relevant_model'],
  ['relevant_drawing', 'notes.txt', 'relevant_drawing'],
  ['model', 'notes.txt', 'doc'],
  ['integration', 'a.pdf', 'integration'],
  ['model', undefined, 'model'],
  ['doc', 'x.docm', 'word'],
])('a file opened as %s with the name %s is shown as %s', (type, name, shown) => {
  expect(convertPreviewType(type, name)).toBe(shown);
});
