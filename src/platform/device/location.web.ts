import { t } from '#/core/i18n';
import { type Position, type PositionWish, toPosition } from '../internal/position';
import { Unavailable } from '../unavailable';

export type { Position, PositionWish } from '../internal/position';

const reasons: Record<number, string> = { 1: t('没有定位权限'), 2: t('无法获取当前位置'), 3: t('获取当前位置超时') };

const toError = ({ code, message }: GeolocationPositionError) => new Unavailable(reasons[code] ?? message);

/** Returns where the device is. The browser asks the user for the permission if necessary. */
export const currentPosition = (wish?: PositionWish): Promise<Position> =>
  new Promise((resolve, reject) => {
    if (!navigator.geolocation) throw new Unavailable(t('当前浏览器不支持定位'));
    navigator.geolocation.getCurrentPosition(
      (found) => resolve(toPosition(found)),
      (error) => reject(toError(error)),
      { timeout: 20_000, maximumAge: 60_000, ...wish },
    );
  });

/** Calls `listener` with each new position. Returns the function that stops it. */
export const watchPosition = (
  listener: (position: Position) => void,
  fail: (error: Error) => void,
  wish?: PositionWish,
): (() => void) => {
  if (!navigator.geolocation) throw new Unavailable(t('当前浏览器不支持定位'));
  const id = navigator.geolocation.watchPosition(
    (found) => listener(toPosition(found)),
    (error) => fail(toError(error)),
    wish,
  );
  return () => navigator.geolocation.clearWatch(id);
};

/** Browsers ask at the first use and remember the answer. */
export const mayLocate = async (): Promise<boolean> => true;
