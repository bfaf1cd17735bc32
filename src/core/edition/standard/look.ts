import { colourSet } from '../../colourSets';
import { isStandard } from '../../env';

export const look = {
  /** Returns the colours for a theme code. */
  customTheme: colourSet,
  /** Text of the back button on some pages. False shows the arrow. */
  customBack: (): string | false => false,
  automicChooseFirstProject: () => false,
  /** Additional settings for embedded web views. */
  getUserAgent: (): Record<string, unknown> => ({}),
  hasMarkup: () => true,
  /** The preview of a document loads and shows its full path. */
  hasPreviewDetailFilePath: () => false,
  isForceListMode: () => false,
  isForceWhiteTheme: () => false,
  isScreenshotDetection: isStandard,
  onlyScanButton: () => false,
};
