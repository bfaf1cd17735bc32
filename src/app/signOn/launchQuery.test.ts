/*
 * Checks that a parameter without a value is empty, an absent one is null, "%20" is decoded, and
 * "+" and a stray "%" stay.
 */
import '#/platform/testing/browserStorage';
import * as page from '#/platform/window/page';
import { getQueryString } from './launchQuery';

test.each([
  ['noHeader', ''],
  ['url', 'a b+c'],
  ['u', '100%'],
  ['header', null],
])('the parameter %s of a link is %j', (name, value) => {
  const address = { origin: 'https://own', path: '/', query: 'sso=preview&noHeader&url=a%20b+c&u=100%' };
  jest.spyOn(page, 'pageAddress').mockReturnValue(address as ReturnType<typeof page.pageAddress>);
  expect(getQueryString(name)).toBe(value);
});
