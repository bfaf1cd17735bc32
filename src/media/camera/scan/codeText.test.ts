/*
 * Checks how a code's text is split into path and fields, and how an address is reduced to a
 * lower-case key.
 */
import { parseRuleUrl, readCodeText } from './codeText';

// Pieces without a name or a value are dropped, so `a=1&b=&=c&d` leaves only `a`. Without a path,
// the fields are ignored too.
test.each([
  ['/fixpoint?projectId=12&pointId=34', '/fixpoint', { projectId: '12', pointId: '34' }],
  ['/fixpoint', '/fixpoint', {}],
  ['/fixpoint?', '/fixpoint', {}],
  ['/FixPoint?pointId=1', '/FixPoint', { pointId: '1' }],
  ['?/fixpoint', '', {}],
  ['?a=1', '', {}],
  ['/x?a=1&b=&=c&d', '/x', { a: '1' }],
  ['/x?a=1=2', '/x', { a: '1' }],
  ['/x?a=1?b=2', '/x', { a: '1' }],
  ['', '', {}],
])('the code "%s" is split into a path and fields', (text, path, fields) => {
  expect(readCodeText(text)).toEqual({ path, fields });
});

test('an address is identified by the last part of its path, in lower case', () => {
  expect(parseRuleUrl('https://example.com/app/FixPoint?pointId=1')).toEqual({
    keyPath: '/fixpoint',
    params: { pointId: '1' },
  });
});
