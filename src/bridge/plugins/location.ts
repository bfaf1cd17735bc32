import { currentPosition, type Position, type PositionWish, watchPosition } from '#/platform/device/location';
import { type PageData, type Plugin, silent, status } from '../action';
import type { PageView } from '../PageView';
import { errorRecord } from '../script';

const WATCH = 'position';

interface Request {
  options?: PositionWish;
}

/** Pages that ask the user for the location permission themselves. */
const askingForPermission = new WeakSet<PageView>();

const positionOptions = ({ options }: Request, view: PageView): PositionWish => ({
  ...options,
  mayAsk: !askingForPermission.has(view),
});

/** The format in which browsers report a position. */
const toPage = ({ time, ...coords }: Position) => ({ coords, timestamp: time });

const watch = (request: Request & PageData, view: PageView): void => {
  const { callbackName } = request;
  const fail = (error: Error) => {
    view.stop(WATCH);
    view.call(callbackName, false, { callbackName, errorMsg: error.message }, errorRecord(error));
  };
  view.stop(WATCH);
  const report = (position: Position) => view.call(callbackName, toPage(position), { callbackName });
  view.listen(WATCH, watchPosition(report, fail, positionOptions(request, view)));
};

/** The client never reads the position in the background, so the authorization level of the request does not matter. */
const configure = ({ skipPermissionRequests = false }: { skipPermissionRequests?: boolean }, view: PageView): void => {
  if (skipPermissionRequests) askingForPermission.add(view);
  else askingForPermission.delete(view);
};

/** The position of the device. A page can end only its own watch. */
export const location: Plugin = {
  gpsWatchPosition: silent(watch, 'callbackName'),
  gpsClearWatch: status((_data, view) => void view.stop(WATCH), 'callbackName', 'watchId'),
  gpsGetCurrentPosition: status<Request>(
    async (request, view) => toPage(await currentPosition(positionOptions(request, view))),
    'callbackName',
  ),
  gpsSetRNConfiguration: status(configure, 'callbackName', 'skipPermissionRequests', 'authorizationLevel'),
  gpsStopObserving: silent(({ callbackName }, view) => {
    if (view.stop(WATCH)) view.call(callbackName, true, { callbackName });
  }, 'callbackName'),
};
