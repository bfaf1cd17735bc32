const blue = 'rgba(0, 107, 241, 1)';
const white = '#ffffff';
const darkText = '#333333';

const blueColours = {
  primaryColor: blue,
  imageTintColor: blue,
  labelTextActionColor: blue,
  labelTextMenuActionColor: blue,
  labelTextAlertColor: blue,
  btnPrimaryColor: blue,
  btnTitleColor: blue,
  btnLinkTitleColor: blue,
  btnBorderColor: blue,
  btnPrimaryBorderColor: blue,
  cbCheckedTintColor: blue,
  navColor: blue,
  navBarColor: blue,
  navBarShadowColor: blue,
  sbBtnActiveTitleColor: blue,
  sbIndicatorLineColor: blue,
  tvBarBtnIconActiveTintColor: blue,
  tvBarBtnActiveTitleColor: blue,

  secondaryColor: '#29538D',
  btnSecondaryColor: '#29538D',
  btnSecondaryBorderColor: '#29538D',
  thirdColor: '#173A65',
  btnPressedColor: '#173A65',
  /** Background of small text in the primary colour, so it has to be light. */
  fourthColor: '#F0F6FF',

  defaultColor: white,
  navBarTintColor: white,
  btnColor: white,
  inputColor: white,
  selectColor: white,
  stepperColor: white,
  siColor: white,
  popoverColor: white,
  sbColor: white,
  rowColor: white,
  wheelColor: white,
  wheelMaskColor: white,
  pupHeaderColor: white,
  pupItemColor: white,
  poppItemColor: white,

  defaultTextColor: darkText,
  labelTextColor: darkText,
  cbTitleColor: darkText,
  inputTextColor: darkText,
  selectTextColor: darkText,
  stepperTextColor: darkText,
  stepperBtnTextColor: darkText,
  siTextColor: darkText,
  wheelTextColor: darkText,
  poppItemTitleColor: darkText,
};

/** Colours of the bottom tabs that are not selected. */
const tabColours = { tvBarBtnIconTintColor: '#B8BCC6', tvBarBtnTitleColor: '#313F51' };

export type ThemeColours = typeof blueColours & typeof tabColours;

/** Sizes, pictures and backgrounds of the home pages. Missing values are the same as without a theme. */
export interface ThemeLayout {
  titleStyle?: {
    color?: string;
    fontSize?: number;
    paddingLeft?: number;
    paddingRight?: number;
    paddingBottom?: number;
    paddingTop?: number;
    lineHeight?: number;
  };
  iconStyle?: IconShape;
  iconSettingStyle?: IconShape;
  navStyle?: { navBgImage?: string; navBgImageColor?: string; actionTintColor?: string };
  navBarStyle?: 'light-content' | 'dark-content';
  contentBgColor?: string;
  pageBgColor?: string;
  defaultIcon?: { icon?: string };
  /** Maps an icon's file name to the file that the theme shows instead. */
  themeIcons?: Record<string, string>;
}

interface IconShape {
  borderRadius?: number;
  height?: number;
  width?: number;
}

export type ColourSet = Partial<ThemeColours> & { themeConfig?: ThemeLayout };

const titleStyle = {
  color: 'rgba(0, 0, 0, 0.85)',
  fontSize: 12,
  paddingLeft: 6,
  paddingRight: 6,
  paddingBottom: 16,
  paddingTop: 8,
  lineHeight: 19,
};

const tabIcons = { bi_kan_ban: 'kan_ban', gong_zuo_tai: 'gong_zuo_tai', main_page: '', mine: 'wo' };

/** The icons of the four home tabs, whichever theme's file names the menu contains. */
function iconsOf(theme: 'blue' | 'white'): Record<string, string> {
  const other = theme === 'blue' ? 'white' : 'blue';
  return Object.fromEntries(
    Object.entries(tabIcons).flatMap(([icon, shortName]) =>
      [`icon_main_${icon}`, `${other}_icon_main_${icon}`, shortName && `icon5_tab_${shortName}`]
        .filter(Boolean)
        .map((name) => [`${name}.png`, `${theme}_icon_main_${icon}.png`]),
    ),
  );
}

const blueSet: ColourSet = {
  ...blueColours,
  themeConfig: {
    titleStyle,
    iconStyle: { borderRadius: 30, height: 60, width: 60 },
    iconSettingStyle: { borderRadius: 20, height: 40, width: 40 },
    navStyle: {
      navBgImage: 'blue_icon_main_top_bg.png',
      navBgImageColor: 'rgba(244, 249, 255, 1)',
      actionTintColor: white,
    },
    navBarStyle: 'light-content',
    contentBgColor: 'rgba(244, 249, 255, 1)',
    defaultIcon: { icon: 'icon5_default_zi_se.png' },
    themeIcons: iconsOf('blue'),
  },
};

const squareIcon = { borderRadius: 0, height: 40, width: 40 };

const whiteSet: ColourSet = {
  ...blueColours,
  navBarTintColor: 'rgba(0, 0, 0, 0.85)',
  navBarColor: white,
  navBarShadowColor: 'rgba(0, 0, 0, 0.10)',
  themeConfig: {
    titleStyle,
    iconStyle: squareIcon,
    iconSettingStyle: squareIcon,
    navStyle: {
      navBgImage: 'white_icon_main_top_bg.png',
      navBgImageColor: 'rgba(244, 244, 244, 1)',
      actionTintColor: blue,
    },
    navBarStyle: 'dark-content',
    pageBgColor: 'rgba(244, 244, 244, 1)',
    defaultIcon: { icon: 'white_icon_apps_white_default.png' },
    themeIcons: iconsOf('white'),
  },
};

const colourSets: Record<string, ColourSet> = { darkBlue: blueSet, business: blueSet, simple: whiteSet };

/** The colours in which a theme differs from the base theme. Without a theme, only those of the tabs differ. */
export const colourSet = (themeCode?: string): ColourSet => colourSets[themeCode ?? ''] ?? tabColours;

/** The base theme, under the names that builds use. */
export const baseColours: ThemeColours = { ...blueColours, ...tabColours };
