/** Settings that a single web page may change. They cover display and gestures only, never permissions or access. */
const kinds = {
  allowsBackForwardNavigationGestures: 'boolean',
  allowsFullscreenVideo: 'boolean',
  allowsInlineMediaPlayback: 'boolean',
  allowsLinkPreview: 'boolean',
  allowsPictureInPictureMediaPlayback: 'boolean',
  automaticallyAdjustContentInsets: 'boolean',
  bounces: 'boolean',
  cacheEnabled: 'boolean',
  directionalLockEnabled: 'boolean',
  forceDarkOn: 'boolean',
  hideKeyboardAccessoryView: 'boolean',
  keyboardDisplayRequiresUserAction: 'boolean',
  mediaPlaybackRequiresUserAction: 'boolean',
  minimumFontSize: 'number',
  nestedScrollEnabled: 'boolean',
  pagingEnabled: 'boolean',
  pullToRefreshEnabled: 'boolean',
  scalesPageToFit: 'boolean',
  scrollEnabled: 'boolean',
  setBuiltInZoomControls: 'boolean',
  setDisplayZoomControls: 'boolean',
  showsHorizontalScrollIndicator: 'boolean',
  showsVerticalScrollIndicator: 'boolean',
  textInteractionEnabled: 'boolean',
  textZoom: 'number',
} as const;

interface Types {
  boolean: boolean;
  number: number;
}

export type WebPageSettings = { [Name in keyof typeof kinds]?: Types[(typeof kinds)[Name]] };

/** Keeps only known settings of the right type. Phones crash on a value of another type. */
export const pageSettings = (given: unknown): WebPageSettings => {
  const isKnown = ([name, value]: [string, unknown]) =>
    Object.hasOwn(kinds, name) && typeof value === kinds[name as keyof typeof kinds];
  return Object.fromEntries(Object.entries(Object(given)).filter(isKnown));
};
