import '#/platform/testing/browserStorage';
import { BASE_URL } from '#/core/env';
import { storage } from '#/core/session';
import { withLogin, withoutToken } from './address';

beforeEach(() => {
  storage.saveLoginToken('secret+1', 9001);
  storage.saveLastTenant(101);
  storage.saveProject(2001, '');
});

const login = 'token=secret%2B1&tenantId=101&projectId=2001';
const host = BASE_URL.replace(/^\w+:\/\//, '');

test.each([
  [`${BASE_URL}/h5/a.html?x=1`, `${BASE_URL}/h5/a.html?x=1&${login}`],
  [`${BASE_URL}/h5/a.html`, `${BASE_URL}/h5/a.html?${login}`],
  ['/h5/a.html?', `${BASE_URL}/h5/a.html?${login}`],
  [`${BASE_URL}/app#/list?x=1`, `${BASE_URL}/app#/list?x=1&${login}`],
  [`${BASE_URL}/app?x=1#/list`, `${BASE_URL}/app?x=1#/list?${login}`],
  [`${BASE_URL}/a.html#top`, `${BASE_URL}/a.html?${login}#top`],
])("the client's own page %s gets the login", (address, expected) => {
  expect(withLogin(address)).toBe(expected);
  expect(withoutToken(expected)).not.toMatch(/secret|token/);
});

test.each([
  'https://elsewhere.example/a?x=1',
  '//elsewhere.example/a',
  '/\\elsewhere.example/a',
  `https://${host}.elsewhere.example/a`,
  `https://${host}@elsewhere.example/a`,
  `https://elsewhere.example/?from=${BASE_URL}`,
  'javascript:alert(1)',
])('%s gets no login', (address) => {
  expect(withLogin(address)).not.toMatch(/secret|tenantId/);
});

test('only the token is removed from an address that is shown', () => {
  expect(withoutToken('https://a.example/x?token=1&b=2#c')).toBe('https://a.example/x?b=2#c');
  expect(withoutToken('https://a.example/x?a=1&token=1&b=2')).toBe('https://a.example/x?a=1&b=2');
  expect(withoutToken('https://a.example/x?mytoken=1')).toBe('https://a.example/x?mytoken=1');
});
