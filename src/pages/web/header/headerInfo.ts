import { type ImageStyle, processColor, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import type { NavInfo } from '#/bridge/PageView';
import { storage } from '#/core/session';
import { color } from '#/core/tokens';

/** A header button that a web page wants to have. */
export interface BarRecord {
  title?: string;
  iconName?: string;
  iconFamily?: string;
  iconUrl?: string;
  /** The page's function that hears of a press. */
  callData?: string;
  imageStyle?: StyleProp<ImageStyle>;
  textStyle?: StyleProp<TextStyle>;
  barItemsStyle?: StyleProp<ViewStyle>;
}

/** As pages of the client give them to their navigator. */
interface HeaderOptions {
  /** Null hides the header, too. */
  header?: unknown;
  headerShown?: boolean;
  title?: unknown;
  headerTitle?: unknown;
  headerTintColor?: unknown;
  headerStyle?: { backgroundColor?: unknown } | null;
  /** Takes the back key from the user, not the button. */
  disabledBack?: boolean;
}

/** What a web page, or who opened it, wants of the header above it and of the ways back. */
export interface HeaderInfo {
  /** Stays, whatever the web page calls itself; also an empty text. */
  titleFix?: string;
  disabledHeader?: boolean;
  tintColor?: string;
  barColor?: string;
  options?: HeaderOptions;
  leftBars?: BarRecord[] | null;
  rightBars?: BarRecord[] | null;
  needClose?: boolean;
  /** The page's function that decides, once, whether the user may leave. */
  backJsCallback?: string | null;
  /** Of what is below the header. */
  containerStyle?: ViewStyle;
  webViewProps?: unknown;
}

/** What comes from a web page may be of any kind; anything but a list stands for the client's own buttons. */
const barsOf = (given: unknown): BarRecord[] | null =>
  Array.isArray(given) ? given.filter((one) => typeof one === 'object' && one !== null) : null;

export const withNavInfo = (before: HeaderInfo, change: NavInfo): HeaderInfo => {
  const { titleBar, title, ...others } = change as HeaderInfo & { titleBar?: { title?: string }; title?: string };
  const info = { ...before, ...others };
  const titleFix = titleBar?.title ?? title ?? info.titleFix;
  return {
    ...info,
    titleFix: titleFix === undefined || titleFix === null ? undefined : String(titleFix),
    leftBars: barsOf(info.leftBars),
    rightBars: barsOf(info.rightBars),
  };
};

export const isHidden = ({ disabledHeader, options }: HeaderInfo): boolean =>
  disabledHeader === true || options?.header === null || options?.headerShown === false;

const text = (given: unknown): string | undefined => (typeof given === 'string' ? given : undefined);

/** Nothing for what is no colour. */
const isLight = (background: string): boolean | undefined => {
  const value = processColor(background);
  if (typeof value !== 'number') return undefined;
  const [red, green, blue] = [16, 8, 0].map((shift) => (value >> shift) & 255) as [number, number, number];
  return 0.3 * red + 0.6 * green + 0.1 * blue > 150;
};

/** Title and colours as they are drawn. */
export const lookOf = ({ options, titleFix, tintColor, barColor }: HeaderInfo) => {
  const background = text(options?.headerStyle?.backgroundColor) ?? text(barColor);
  const light = background ? isLight(background) : undefined;
  // Pages often name only the colour of the header, and what stands on it has to be seen.
  const readable = light === undefined ? undefined : light ? color.text : color.white;
  return {
    title: text(options?.headerTitle) ?? text(options?.title) ?? titleFix,
    barColor: light === undefined ? undefined : background,
    tintColor: text(options?.headerTintColor) ?? text(tintColor) ?? readable,
    barStyle: light === undefined ? storage.getBarStyle() : light ? 'dark-content' : 'light-content',
  } as const;
};
