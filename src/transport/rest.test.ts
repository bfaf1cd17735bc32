/*
 * Checks how values become query text, how pairs are joined to a path and how placeholders are
 * filled. These functions only build strings, so no test here sends a request.
 */
import './testing/localServer';
import { query } from './query';
import { combinUrl, covertParams, covertUrlParams } from './rest';

test.each([
  ['typed text cannot change the request', { keyword: 'A&B=C#1 100%' }, 'keyword=A%26B%3DC%231%20100%25'],
  [
    'missing values are left out, empty ones are not',
    { a: null, b: undefined, c: 0, d: false, e: '' },
    'c=0&d=false&e=',
  ],
  [
    'lists and sort orders keep their commas',
    { types: ['SGDW', 'JLDW'], sort: 'createTime,desc' },
    'types=SGDW,JLDW&sort=createTime,desc',
  ],
])('%s', (_, values, text) => {
  expect(query(values)).toBe(text);
});

test.each([
  ['a path without query', '/a', '/a?x=1'],
  ['a path with query', '/a?b=2', '/a?b=2&x=1'],
])('appends pairs to %s', (_, path, address) => {
  expect(combinUrl(path, covertParams({ x: 1 }))).toBe(address);
  // Without pairs the path stays as it is, with no trailing "?".
  expect(combinUrl(path, [])).toBe(path);
});

// `other` has no value, so its placeholder stays, while 0 counts as empty. The "$&" would insert
// the matched text if it were a replacement string; the result of a replacer function is taken
// literally.
test('encodes values for placeholders, but keeps the slashes of a base path at the beginning', () => {
  const path = '{baseUrl}/{projectId}/files?name={name}&other={other}&empty={empty}';
  const values = { baseUrl: '/construct-model/model', projectId: 2001, name: 'a/b&c$&', empty: 0 };
  expect(covertUrlParams(path, values)).toBe(
    '/construct-model/model/2001/files?name=a%2Fb%26c%24%26&other={other}&empty=',
  );
});
