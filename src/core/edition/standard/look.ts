import { colourSet } from '../../colourSets';
import { isStandard } from '../../env';

export const look = {
  /** The colours of a theme code. */
  customTheme: colourSet,
  /** Text of the back button on some pages; false shows the arrow. */
  customBack: (): string | false => false,
  automicChooseFirstProject: () => false,
  /** Extra settings of the embedded web views. */
  getUserAgent: (): Record<string, unknown> => ({}),
  hasMarkup: () => true,
  /** A document's preview loads and offers its full path. */
  hasPreviewDetailFilePath: () => false,
  isForceListMode: () => false,
  isForceWhiteTheme: () => false,
  isScreenshotDetection: isStandard,
  onlyScanButton: () => false,
};
