import { baseColours, type ThemeColours } from '../colourSets';

const ofColours = ({ primaryColor, ...colours }: ThemeColours) => ({
  primaryColor,
  btnPrimaryColor: primaryColor,
  btnPrimaryBorderColor: primaryColor,
  sbBtnActiveTitleColor: primaryColor,
  sbIndicatorLineColor: primaryColor,
  navColor: primaryColor,
  navSeparatorColor: primaryColor,
  tvBarBtnIconTintColor: colours.tvBarBtnIconTintColor,
  tvBarBtnIconActiveTintColor: colours.tvBarBtnIconActiveTintColor,
  tvBarBtnTitleColor: colours.tvBarBtnTitleColor,
  tvBarBtnActiveTitleColor: colours.tvBarBtnActiveTitleColor,
});

/** The colours and sizes that the widgets use. They are updated when the theme changes. */
export const kitTheme = {
  ...ofColours(baseColours),
  tvBarBtnWidth: 70,
  tvBarColor: '#FFFFFF',
  tvBarSeparatorColor: 'rgba(230, 230, 230, 0.933)',
  tvBarPaddingTop: 3,
  tvBarPaddingBottom: 3,
  menuItemSeparatorColor: 'rgba(255, 255, 255, 0.65)',
  asCancelItemTitleColor: '#f56323',
  menuItemPaddingLeft: 0,
  menuItemPaddingRight: 0,
  poppColor: 'rgba(64, 64, 64, 0.8)',
};

export function updateKitTheme(colours: ThemeColours): void {
  Object.assign(kitTheme, ofColours(colours));
  // The client's own pages in web views read their main colour from this CSS variable.
  globalThis.document?.documentElement.style.setProperty('--theme', colours.primaryColor);
}
