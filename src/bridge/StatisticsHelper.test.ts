import '#/platform/testing/browserStorage';
import { StatisticsHelper } from './StatisticsHelper';

test.each([
  ['a/b', { baseUrl: 'a/b' }],
  ['https://site.example/a?x=1', { baseUrl: 'https://site.example/', params: 'x=1' }],
  ['https://site.example/a?x=1#/list?y=2', { baseUrl: 'https://site.example/', params: 'y=2', hash: '#/list' }],
  ['https://site.example/a#/list', { baseUrl: 'https://site.example/', hash: '#/list' }],
])('%s is split into its parts', (address, parts) => {
  expect(StatisticsHelper.getUrlData(address)).toEqual(parts);
});

describe('on an Android phone', () => {
  beforeEach(() => jest.replaceProperty(require('#/platform/client'), 'platformName', 'android'));
  afterEach(() => jest.restoreAllMocks());

  test.each([
    ['http://site.example/a', /\/a\?cachePath=http[^&]*cache%2F&rnabi=/],
    ['http://site.example/a?x=1', /\/a\?x=1&cachePath=/],
  ])('%s gets the address of the style sheet', async (address, expected) => {
    await expect(StatisticsHelper.loadCacheFile(address)).resolves.toMatch(expected);
  });
});
