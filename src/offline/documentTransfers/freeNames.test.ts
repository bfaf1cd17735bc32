/*
 * Checks the names that withFreeNames gives to selected files, beside those already in the folder.
 */
import { withFreeNames } from './freeNames';

const photo = (length: number, name = 'image.jpg') => ({ name, length });

// In the second row, 7 differs from both 5 and 6, so two names are taken and the number becomes 2.
test.each([
  ['a new name', [photo(5)], [photo(5, 'other.jpg')], ['image.jpg']],
  [
    'photos with the same name, taken one after the other',
    [photo(7)],
    [photo(5), photo(6, 'image(1).jpg')],
    ['image(2).jpg'],
  ],
  ['photos with the same name and size, selected together', [photo(5), photo(5)], [], ['image.jpg', 'image(1).jpg']],
  ['the same photo again', [photo(5)], [photo(5)], ['image.jpg']],
  ['a name without an extension', [photo(5, '照片')], [photo(6, '照片')], ['照片(1)']],
])('%s', (_what, files, present, names) => {
  expect(withFreeNames(files, present).map(({ name }) => name)).toEqual(names);
});
