import type { Position } from './internal/position';
import { Unavailable } from './unavailable';

export type { Position } from './internal/position';

const reasons: Record<number, string> = { 1: '没有定位权限', 2: '无法获取当前位置', 3: '获取当前位置超时' };

/** Where the device is. The user is asked for the permission if need be. */
export const currentPosition = (): Promise<Position> =>
  new Promise((resolve, reject) => {
    if (!navigator.geolocation) throw new Unavailable('当前浏览器不支持定位');
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude, accuracy } }) => resolve({ latitude, longitude, accuracy }),
      ({ code, message }) => reject(new Unavailable(reasons[code] ?? message)),
      { timeout: 20_000, maximumAge: 60_000 },
    );
  });

/** Browsers ask at the first use, and remember the answer. */
export const mayLocate = async (): Promise<boolean> => true;
