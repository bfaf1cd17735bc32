/*
 * Checks how registered names resolve to components, with the newer theme on and off, and how menu
 * codes are parsed into badges. The lookups read the registrations and the theme from the shared
 * `storage`, so these are set before each lookup.
 */
import '#/platform/testing/browserStorage';
import { findPageByKey, findViewByKey, parseBadgeInfo } from './lookup';
import { storage } from './session';

/**
 * Three separate functions, since `toBe` tells them apart by identity only.
 */
const plain = () => null;
const newer = () => null;
const fallback = () => null;

describe.each([true, false])('with the newer theme %s', (enable) => {
  beforeEach(() => storage.saveCustomConfig({ commonConfig: { theme: { enable } } }));

  test.each([
    ['a page with a registered twin', 'ProjectMainPage', enable ? newer : plain],
    ['a page whose twin is missing', 'EnterpriseMainPage', plain],
    ['a page that is missing itself', 'MySettingPage', fallback],
    ['a page registered with options', 'DetailPage', plain],
    ['a name that every object has', 'constructor', fallback],
  ])('%s', (_what, name, expected) => {
    // `MySettingPage` is absent while its twin is present: a twin counts only if the original name
    // is registered, so the fallback is returned.
    storage.screens = {
      ProjectMainPage: plain,
      ProjectMainPageV5: { screen: newer, navigationOptions: {} },
      EnterpriseMainPage: plain,
      MySettingPageV5: newer,
      DetailPage: { screen: plain },
    };
    expect(findPageByKey(name, fallback)).toBe(expected);
  });

  test('views have their own replacements', () => {
    storage.views = { SectionSmallItemsView: plain, SectionGridItemsView: newer };
    expect(findViewByKey('SectionSmallItemsView')).toBe(enable ? newer : plain);
  });
});

// The version is a single digit. In `CachedBadgeView12` it is 1, and the 2 left over keeps the key
// from matching, so `badgeKey` is null.
test.each([
  ['quality.NumberBadgeView', { badgeView: 'NumberBadgeView', badgeKey: null }],
  ['a.v1.CachedBadgeView1.BK_to-do_2/x', { badgeView: 'CachedBadgeView', badgeKey: 'BK_to-do_2' }],
  ['a.CachedBadgeView12.BK_todo', { badgeView: 'CachedBadgeView', badgeKey: null }],
  ['a.CachedBadgeView9.BK_todo', null],
  ['CachedBadgeView', null],
  ['a.DefaultBadgeDataView', null],
  [undefined, null],
])('the badge of %s', (code, expected) => {
  expect(parseBadgeInfo(code)).toEqual(expected);
});
