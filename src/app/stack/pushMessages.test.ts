import '#/platform/testing/browserStorage';
import { findParameter } from './pushMessages';

test.each([
  ['code=abc&x=1', 'abc'],
  ['x=1&code=%u5F20%20a', '张 a'],
  ['barcode=1', null],
  ['code=', ''],
  [undefined, null],
])('the code in %s is %s', (query, code) => {
  expect(findParameter(query, 'code')).toBe(code);
});
