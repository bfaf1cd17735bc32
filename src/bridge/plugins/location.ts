import { currentPosition, type PositionWish, watchPosition } from '#/platform/location';
import { type PageData, type Plugin, silent, status } from '../action';
import type { PageView } from '../PageView';
import { errorRecord } from '../script';

const WATCH = 'position';

interface Request {
  options?: PositionWish;
}

const watch = ({ callbackName, options }: Request & PageData, view: PageView): void => {
  const fail = (error: Error) => {
    view.stop(WATCH);
    view.call(callbackName, false, { callbackName, errorMsg: error.message }, errorRecord(error));
  };
  view.stop(WATCH);
  const stop = watchPosition((position) => view.call(callbackName, position, { callbackName }), fail, options);
  view.listen(WATCH, stop);
};

/** Where the device is. A page follows its own watch only; ending it leaves those of others alone. */
export const location: Plugin = {
  gpsWatchPosition: silent(watch, 'callbackName'),
  gpsClearWatch: status((_data, view) => void view.stop(WATCH), 'callbackName', 'watchId'),
  gpsGetCurrentPosition: status<Request>(({ options }) => currentPosition(options), 'callbackName'),
  // The system asks for the permission when it is needed, so there is nothing to set ahead.
  gpsSetRNConfiguration: status(() => undefined, 'callbackName', 'skipPermissionRequests', 'authorizationLevel'),
  gpsStopObserving: silent(({ callbackName }, view) => {
    if (view.stop(WATCH)) view.call(callbackName, true, { callbackName });
  }, 'callbackName'),
};
