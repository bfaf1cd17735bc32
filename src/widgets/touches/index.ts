import type { GestureResponderEvent } from 'react-native';

interface Touch {
  x: number;
  y: number;
  time: number;
}

/** A busy device hears of touches late, but no later than that. */
const LATE = 5000;

/**
 * When a touch was made, on the clock of `performance.now()`. A phone may stop the clock of touches while it sleeps; then
 * it counts when they are heard of.
 */
const timeOf = (time?: number): number => {
  const now = performance.now();
  return time !== undefined && now - time < LATE ? time : now;
};

/**
 * For so many milliseconds nobody has seen yet what came into sight: anywhere, and for whoever only presses the same place
 * again.
 */
const UNSEEN = {
  asked: { anywhere: 300, again: 500 },
  byItself: { anywhere: 300, again: 1000 },
  // Whoever goes back knows where he comes, and may go on from there.
  back: { anywhere: 0, again: 0 },
};
type Way = keyof typeof UNSEEN;

/** How near to each other two presses hit one place. A mouse moves when it is aimed anew; one that tells is believed. */
const SAME_PLACE = { thumb: 40, mouse: 3, aim: 0 };

const nothing = { x: Number.NaN, y: Number.NaN, time: Number.NEGATIVE_INFINITY };
/** The last touch that counted. */
let last: Touch = nothing;
/** When and how the page, dialog or sheet that is on top came into sight. */
let shownAt = Number.NEGATIVE_INFINITY;
let way: Way = 'asked';
let nextWay: Way = 'asked';

export const cameIntoSight = (): void => {
  shownAt = performance.now();
  way = nextWay;
  nextWay = 'asked';
};

/** Says how what comes into sight next does so. */
export const comesNext = (next: Way): void => {
  nextWay = next;
};

/** The same page, dialog or sheet has been on top since then. */
export const isSameSightSince = (time: number): boolean => shownAt <= time;

/** Whether a touch was meant for what was there before. */
export const isTooEarly = ({ x, y, ...touch }: Touch, by: keyof typeof SAME_PLACE = 'thumb'): boolean => {
  const time = timeOf(touch.time);
  const isAgain = last.time < shownAt && Math.hypot(x - last.x, y - last.y) < SAME_PLACE[by];
  const { again, anywhere } = UNSEEN[way];
  if (time - shownAt < (isAgain ? again : by === 'thumb' ? anywhere : 0)) return true;
  last = { x, y, time };
  return false;
};

type PressEvent = Partial<Pick<GestureResponderEvent, 'nativeEvent'>> | undefined;

/** Milliseconds between a press and its echo, and between two that a thumb makes in passing. */
const ECHO = 600;
const PASSING = 150;

const noPress = { what: '', beside: '', time: Number.NEGATIVE_INFINITY };
let lastPress = noPress;

/**
 * Runs a press, unless it is an echo: it soon follows another on the same thing, or on what stands `beside` it, and the
 * same page, dialog or sheet was on top all the while.
 */
export const callOnceInInterval = (event: PressEvent, run: () => void, what: string, beside = what): void => {
  // Browsers spell it in their own way, and a screen reader's press has none.
  const { timestamp, timeStamp } = Object(event?.nativeEvent) as { timestamp?: number; timeStamp?: number };
  const time = timeOf(timestamp ?? timeStamp);
  const pause = what === lastPress.what ? ECHO : beside === lastPress.beside ? PASSING : 0;
  const isSameSight = isSameSightSince(lastPress.time) || shownAt > time;
  if (time - lastPress.time < pause && isSameSight) return;
  lastPress = { what, beside, time };
  run();
};

/** Whoever types has seen where, and means what he presses next. */
export const hasLooked = (): void => {
  last = nothing;
  lastPress = noPress;
};
