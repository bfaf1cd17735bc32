import type { GestureResponderEvent } from 'react-native';

interface Touch {
  x: number;
  y: number;
  time: number;
}

/** Longest delay with which a busy device reports a touch, in milliseconds. */
const LATE = 5000;

/**
 * The time of a touch on the clock of `performance.now()`. A phone may stop the clock of touches while it sleeps. Then
 * the time of the report is used.
 */
const timeOf = (time?: number): number => {
  const now = performance.now();
  return time !== undefined && now - time < LATE ? time : now;
};

/**
 * Time in which the user cannot have noticed a new page yet, in milliseconds: for all touches, and for those at the
 * same position as the last one.
 */
const UNSEEN = {
  asked: { anywhere: 300, again: 500 },
  automatic: { anywhere: 300, again: 1000 },
  // After going back, the user knows the page and can continue at once.
  back: { anywhere: 0, again: 0 },
};
type Way = keyof typeof UNSEEN;

/**
 * Maximum distance between two touches at the same position. "aim" is a mouse click that is certainly not the second
 * one of a double click.
 */
const SAME_PLACE = { thumb: 40, mouse: 3, aim: 0 };

const nothing = { x: Number.NaN, y: Number.NaN, time: Number.NEGATIVE_INFINITY };
/** The last touch that was accepted. */
let last: Touch = nothing;
/** When and how the uppermost page, dialog or sheet has appeared. */
let shownAt = Number.NEGATIVE_INFINITY;
let way: Way = 'asked';
let nextWay: Way = 'asked';

export const noteAppearance = (): void => {
  shownAt = performance.now();
  way = nextWay;
  nextWay = 'asked';
};

/** Sets how the next page, dialog or sheet appears. */
export const setNextAppearance = (next: Way): void => {
  nextWay = next;
};

/** True if the uppermost page, dialog or sheet has been the same since then. */
export const isSameViewSince = (time: number): boolean => shownAt <= time;

/** True if a touch was probably meant for the previous page or dialog. */
export const isTooEarly = ({ x, y, ...touch }: Touch, by: keyof typeof SAME_PLACE = 'thumb'): boolean => {
  const time = timeOf(touch.time);
  const isAgain = last.time < shownAt && Math.hypot(x - last.x, y - last.y) < SAME_PLACE[by];
  const { again, anywhere } = UNSEEN[way];
  if (time - shownAt < (isAgain ? again : by === 'thumb' ? anywhere : 0)) return true;
  last = { x, y, time };
  return false;
};

type PressEvent = Partial<Pick<GestureResponderEvent, 'nativeEvent'>> | undefined;

/** Milliseconds in which a second tap on the same button is ignored, and one on a button beside it. */
const ECHO = 600;
const PASSING = 150;

const noPress = { what: '', beside: '', time: Number.NEGATIVE_INFINITY };
let lastPress = noPress;

/**
 * Runs the callback of a button, unless the same button, or one of the same group `beside`, was tapped shortly before
 * on the same page, dialog or sheet.
 */
export const callOnceInInterval = (event: PressEvent, run: () => void, what: string, beside = what): void => {
  // Browsers use `timeStamp`, phones `timestamp`. A tap by a screen reader has neither.
  const { timestamp, timeStamp } = Object(event?.nativeEvent) as { timestamp?: number; timeStamp?: number };
  const time = timeOf(timestamp ?? timeStamp);
  const pause = what === lastPress.what ? ECHO : beside === lastPress.beside ? PASSING : 0;
  const isSameSight = isSameViewSince(lastPress.time) || shownAt > time;
  if (time - lastPress.time < pause && isSameSight) return;
  lastPress = { what, beside, time };
  run();
};

/** Call this when the user types: the next tap is then intended. */
export const acceptNextTap = (): void => {
  last = nothing;
  lastPress = noPress;
};
