import { type ImageStyle, processColor, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import type { NavInfo } from '#/bridge/PageView';
import { storage } from '#/core/session';
import { color } from '#/core/tokens';

/** A header button that a web page defines. */
export interface BarRecord {
  title?: string;
  iconName?: string;
  iconFamily?: string;
  iconUrl?: string;
  /** The function of the page that is called on a tap. */
  callData?: string;
  imageStyle?: StyleProp<ImageStyle>;
  textStyle?: StyleProp<TextStyle>;
  barItemsStyle?: StyleProp<ViewStyle>;
}

/** Options in the form in which client pages pass them to the navigator. */
interface HeaderOptions {
  /** Null hides the header, too. */
  header?: unknown;
  headerShown?: boolean;
  title?: unknown;
  headerTitle?: unknown;
  headerTintColor?: unknown;
  headerStyle?: { backgroundColor?: unknown } | null;
  /** Disables the back key, but not the button. */
  disabledBack?: boolean;
}

/** The settings of a web page, or of its opener, for the header and for going back. */
export interface HeaderInfo {
  /** A fixed title, whatever the web page is called. It can be empty. */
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
  /** The style of the content below the header. */
  containerStyle?: ViewStyle;
  webViewProps?: unknown;
}

/** Web pages can send data of any type. Anything but a list stands for the client's own buttons. */
const barsOf = (given: unknown): BarRecord[] | null =>
  Array.isArray(given) ? given.filter((one) => typeof one === 'object' && one !== null) : null;

interface Change extends HeaderInfo {
  titleBar?: { title?: string };
  title?: string;
  /** Added to the present options, while `options` replaces them. */
  addedOptions?: HeaderOptions;
}

export const withNavInfo = (before: HeaderInfo, change: NavInfo): HeaderInfo => {
  const { titleBar, title, addedOptions, ...others }: Change = change;
  const info = { ...before, ...others };
  if (addedOptions) info.options = { ...info.options, ...addedOptions };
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

/** Undefined if the text is not a colour. */
const isLight = (background: string): boolean | undefined => {
  const value = processColor(background);
  if (typeof value !== 'number') return undefined;
  const [red, green, blue] = [16, 8, 0].map((shift) => (value >> shift) & 255) as [number, number, number];
  return 0.3 * red + 0.6 * green + 0.1 * blue > 150;
};

/** The title and the colours to show. */
export const lookOf = ({ options, titleFix, tintColor, barColor }: HeaderInfo) => {
  const background = text(options?.headerStyle?.backgroundColor) ?? text(barColor);
  const light = background ? isLight(background) : undefined;
  // Pages often set only the colour of the header, so choose a text colour that is readable on it.
  const readable = light === undefined ? undefined : light ? color.text : color.white;
  return {
    title: text(options?.headerTitle) ?? text(options?.title) ?? titleFix,
    barColor: light === undefined ? undefined : background,
    tintColor: text(options?.headerTintColor) ?? text(tintColor) ?? readable,
    barStyle: light === undefined ? storage.getBarStyle() : light ? 'dark-content' : 'light-content',
  } as const;
};
