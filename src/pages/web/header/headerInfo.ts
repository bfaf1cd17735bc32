import type { ImageStyle, StyleProp, TextStyle, ViewStyle } from 'react-native';
import type { NavInfo } from '#/bridge/PageView';

/** A header button that a web page wants to have. */
export interface BarRecord {
  title?: string;
  iconName?: string;
  iconUrl?: string;
  /** The page's function that hears of a press. */
  callData?: string;
  imageStyle?: StyleProp<ImageStyle>;
  textStyle?: StyleProp<TextStyle>;
  barItemsStyle?: StyleProp<ViewStyle>;
}

/** What a web page, or who opened it, wants of the header above it and of the ways back. */
export interface HeaderInfo {
  /** Stays, whatever the web page calls itself; also an empty text. */
  titleFix?: string;
  disabledHeader?: boolean;
  tintColor?: string;
  barColor?: string;
  /** `header: null` hides the header too; `disabledBack` takes the back key from the user, not the button. */
  options?: { header?: unknown; disabledBack?: boolean };
  leftBars?: BarRecord[] | null;
  rightBars?: BarRecord[] | null;
  needClose?: boolean;
  /** The page's function that decides, once, whether the user may leave. */
  backJsCallback?: string | null;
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
  disabledHeader === true || options?.header === null;
