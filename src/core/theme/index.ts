import { StatusBar } from 'react-native';
import { baseColours, type ColourSet, type ThemeColours, type ThemeLayout } from '../colourSets';
import { EditionConfig } from '../edition';
import { BASE_CONFIG } from '../env';
import { storage } from '../session';
import { TenantCustomConfig } from '../tenantConfig';
import { updateKitTheme } from './kitTheme';
import { makeThemeColors, type Shades } from './shades';

export type { ThemeLayout } from '../colourSets';
export { kitTheme } from './kitTheme';

const defaultTheme = {
  ...baseColours,
  transparentColor: 'transparent',
  /** Only Android provides it. On other systems, the safe area keeps content below the status bar. */
  statusBarHeight: StatusBar.currentHeight ?? 0,
  tvBarBtnIconSize: 22,
};
type BaseTheme = typeof defaultTheme;

interface ThemeState extends BaseTheme, Shades {
  /** The tenant's theme, or empty for none. */
  themeCode: string;
  themeConfig: ThemeLayout;
}

const baseThemes: Record<string, BaseTheme> = { default: defaultTheme };
console.log('current theme：', BASE_CONFIG.THEME);
const lastTheme = baseThemes[BASE_CONFIG.THEME] ?? defaultTheme;

const state: ThemeState = {
  ...lastTheme,
  ...(makeThemeColors(lastTheme.primaryColor) as Shades),
  themeCode: '',
  themeConfig: {},
};

/** The colours of all pages. They can change at any time, so read them while rendering. */
export const AppTheme = Object.assign(state, {
  lastTheme,
  makeThemeColors,
  set(values: Partial<ThemeState>): void {
    Object.assign(state, values);
  },
  /** Returns to the theme of the edition. */
  reset(): void {
    apply(EditionConfig.customTheme());
  },
  /** Applies the theme that the current tenant has chosen. */
  syncTheme(): void {
    if (storage.isNewArchitecture()) {
      apply(EditionConfig.customTheme(state.themeCode || 'business'));
      return;
    }
    const { enable, theme, themeConfig } = TenantCustomConfig.commonCustomConfig().theme;
    state.themeCode = enable ? theme || 'darkBlue' : '';
    state.themeConfig = (enable && themeConfig) || {};
    apply(EditionConfig.customTheme(state.themeCode));
    storage.setTheme?.(state.themeCode);
  },
});

function apply(colours: ColourSet): void {
  const theme: ThemeColours & ColourSet = { ...lastTheme, ...colours };
  AppTheme.set({ ...theme, ...makeThemeColors(theme.primaryColor) });
  updateKitTheme(AppTheme);
}

AppTheme.reset();
