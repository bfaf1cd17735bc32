/*
 * Checks the shades on their own, then follows a tenant's choice from `storage` through
 * `syncTheme` to `AppTheme` and `kitTheme`. `syncTheme` reads the stored settings, so it is called
 * after `choose`.
 */
import '#/platform/testing/browserStorage';
import { storage } from '../session';
import { AppTheme, kitTheme } from './index';
import { makeThemeColors } from './shades';

// `#abc` is read as `#aabbcc`, which gives 170, 187, 204. In `rgba(0, 0, 0, 0.85)` the digit
// groups are 0, 0, 0, 0 and 85, five instead of four, so there are no shades.
test.each([
  ['#1B3A64', 'rgba(27, 58, 100, 0.5)'],
  ['#abc', 'rgba(170, 187, 204, 0.5)'],
  ['rgb(0, 107, 241)', 'rgba(0, 107, 241, 0.5)'],
  ['rgba(0, 107, 241, 1)', 'rgba(0, 107, 241, 0.5)'],
  ['rgba(0, 0, 0, 0.85)', undefined],
  ['#abcd', undefined],
  ['blue', undefined],
])('the half-transparent shade of %s is %s', (colour, half) => {
  expect(makeThemeColors(colour).primaryColor50).toBe(half);
});

/** Stores the theme settings of the current tenant. */
const choose = (theme: object) => storage.saveCustomConfig({ commonConfig: { theme } });

test('pages use the theme of the tenant, and that of the edition when it is switched off', () => {
  choose({ enable: true, theme: 'simple' });
  AppTheme.syncTheme();
  expect(AppTheme).toMatchObject({ themeCode: 'simple', navBarColor: '#ffffff' });
  expect(AppTheme.themeConfig.themeIcons).toMatchObject({
    'icon5_tab_wo.png': 'white_icon_main_mine.png',
    'blue_icon_main_main_page.png': 'white_icon_main_main_page.png',
  });
  expect(kitTheme.tvBarBtnActiveTitleColor).toBe(AppTheme.primaryColor);

  // Without a theme name, syncTheme falls back to `darkBlue`.
  choose({ enable: true });
  AppTheme.syncTheme();
  expect(AppTheme.themeCode).toBe('darkBlue');

  choose({ enable: false, theme: 'simple' });
  AppTheme.syncTheme();
  expect(AppTheme).toMatchObject({ themeCode: '', themeConfig: {}, navBarColor: AppTheme.primaryColor });
});
