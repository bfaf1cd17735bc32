/*
 * Reads the position once or follows it, through expo-location first and, on Android, through the
 * system's own position functions when that package fails. Both ways check the permission before
 * they locate, and convert what they find with `toPosition`. A refusal is an `Unavailable` error:
 * `currentPosition` rejects with it, while `watchPosition` passes it to `fail`.
 */
import {
  Accuracy,
  getCurrentPositionAsync,
  getForegroundPermissionsAsync,
  getLastKnownPositionAsync,
  requestForegroundPermissionsAsync,
  watchPositionAsync,
} from 'expo-location';
import { t } from '#/core/i18n';
import { platformName } from '../client';
import { type Located, type Position, type PositionWish, toPosition } from '../internal/position';
import { systemPosition, watchSystemPosition } from '../internal/systemPosition';
import { withTimeout } from '../internal/withTimeout';
import { Unavailable } from '../unavailable';
import { request } from './permissions';

export type { Position, PositionWish } from '../internal/position';

/**
 * Without a wish, the option is left out and the package's default applies; `false` asks for
 * balanced accuracy.
 */
const accuracyOf = ({ enableHighAccuracy }: PositionWish) =>
  enableHighAccuracy === undefined ? {} : { accuracy: enableHighAccuracy ? Accuracy.Highest : Accuracy.Balanced };

/**
 * With `mayAsk: false` the permission is only looked up, so no dialog appears, and one not yet
 * granted counts as refused.
 */
const checkPermission = async ({ mayAsk = true }: PositionWish): Promise<void> => {
  const granted = mayAsk
    ? await request('location', { ask: requestForegroundPermissionsAsync })
    : (await getForegroundPermissionsAsync()).granted;
  if (!granted) throw new Unavailable(t('没有定位权限'));
};

const locate = async (wish: PositionWish): Promise<Located> => {
  const { maximumAge: maxAge } = wish;
  // An age of 0 skips the known position. With 60000, one up to a minute old is returned without
  // measuring; if there is none, the device measures.
  const known = maxAge ? await getLastKnownPositionAsync({ maxAge }) : null;
  return known ?? getCurrentPositionAsync(accuracyOf(wish));
};

/** Returns where the device is, and asks the user for the permission if necessary. */
export const currentPosition = async (wish: PositionWish = {}): Promise<Position> => {
  await checkPermission(wish);
  // Begins after the permission check, so a refusal never leads to the Android fallback, and the
  // user's time at the dialog does not count towards the timeout.
  const found = locate(wish).catch((error: Error) => {
    if (platformName === 'android') return systemPosition();
    throw error;
  });
  return toPosition(await withTimeout(wish.timeout, found, t('获取当前位置超时')));
};

/** Calls `listener` with each new position. Returns the function that stops it. */
export const watchPosition = (
  listener: (position: Position) => void,
  fail: (error: Error) => void,
  wish: PositionWish = {},
): (() => void) => {
  let isWatching = true;
  const start = async () => {
    await checkPermission(wish);
    const report = (found: Located) => isWatching && listener(toPosition(found));
    const lose = (reason: string) => isWatching && fail(new Unavailable(reason));
    // By default, Android reports a new position only after up to 100 metres.
    return watchPositionAsync({ ...accuracyOf(wish), distanceInterval: 0 }, report, lose).catch((error: Error) => {
      if (platformName === 'android') return watchSystemPosition(report, lose);
      throw error;
    });
  };
  const started = start();
  started.catch((error: Error) => isWatching && fail(error));
  return () => {
    // Silences both callbacks at once, even while `start` is still waiting for the permission. The
    // subscription can be removed only once it exists; if `start` failed, there is nothing to
    // remove.
    isWatching = false;
    started.then(
      (subscription) => subscription.remove(),
      () => undefined,
    );
  };
};

/** Whether the position can be read without interrupting the user. Only iOS asks at the first use. */
export const mayLocate = async (): Promise<boolean> =>
  platformName === 'ios' || (await getForegroundPermissionsAsync()).granted;
