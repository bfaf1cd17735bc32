/**
 * The captcha that an outside service shows: a picture with a piece to slide into place. It exists only as an addition
 * to a phone build, which fills this in at start.
 */
export const sliderCaptcha: {
  /** Resolves to what the server needs as proof; to nothing when the user gives up. */
  show?: () => Promise<string | undefined>;
} = {};
