/** What can be set for a single web page: how it moves and reads, and nothing of what it may do or reach. */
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

/** Takes from what somebody has written for a page that which a view knows; phones end at a value of another kind. */
export const pageSettings = (given: unknown): WebPageSettings => {
  const isKnown = ([name, value]: [string, unknown]) =>
    Object.hasOwn(kinds, name) && typeof value === kinds[name as keyof typeof kinds];
  return Object.fromEntries(Object.entries(Object(given)).filter(isKnown));
};
