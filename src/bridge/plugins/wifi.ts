/*
 * Lets a page read, list, scan, join and leave Wi-Fi networks, and follow the state of the
 * connection. Each page has at most one state callback, which `addWifiStateChange` sets; network
 * changes and `wifiIsConnected` both report through it. Other results go to the callback that the
 * request itself names.
 */
import { type WifiInfo, wifiConnect, wifiDisconnect, wifiInfo, wifiList, wifiScan } from '#/platform/device/wifi';
import { onChange } from '#/platform/network';
import { answeredBy, type Plugin, silent, status } from '../action';
import type { PageView } from '../PageView';
import { Refusal, refuseUnfinished } from '../refusal';
import { bridgeSlots } from '../slots';

const STATE = 'wifi state';

/** For each page, its function that receives the current network. */
const stateCallbacks = new WeakMap<PageView, string>();

const reportState = (view: PageView, state: WifiInfo): void => {
  const callbackName = stateCallbacks.get(view);
  view.call(callbackName, state, { callbackName });
};

/** (ok, result, {callbackName}). After a failure, the result is an empty value and the reason is beside the name. */
const answered = answeredBy(({ ok, result, reason }, { callbackName }) =>
  ok ? [true, result ?? {}, { callbackName }] : [false, result ?? {}, { callbackName, errorMsg: reason }],
);

/**
 * Turns a failure into a `Refusal` that carries `nothing` as its result. A failed `wifiGetList`
 * thus answers (false, [], …), where `answered` alone would give {}.
 */
const refuseWith = async <Result>(work: Promise<Result>, nothing: unknown): Promise<Result> => {
  try {
    return await work;
  } catch (error) {
    throw new Refusal((error as Error).message, nothing);
  }
};

interface Access {
  ssid?: string;
  password?: string;
}

/** The phone's own Wi-Fi, through which devices on the site are reached. */
export const wifi: Plugin = {
  addWifiStateChange: silent(({ callbackName }, view) => {
    // The old listener ends first, so a new name replaces the earlier one, and a call without a
    // name only unsubscribes.
    view.stop(STATE);
    stateCallbacks.set(view, callbackName ?? '');
    if (!callbackName) return;
    const follow = () =>
      wifiInfo().then(
        (state) => reportState(view, state),
        () => reportState(view, { connected: false, ssid: '' }),
      );
    view.listen(STATE, onChange(follow));
  }, 'callbackName'),
  wifiIsConnected: answered(async (_data, view) => {
    const state = await wifiInfo();
    // The state goes out twice: to the state callback here, and as the answer to this request.
    reportState(view, state);
    return state;
  }, 'callbackName'),
  wifiSelectDevice: status<{ devices?: string[] }>(
    ({ devices }) => void (bridgeSlots.selectDevice ?? refuseUnfinished)(devices),
    'callbackName',
    'devices',
  ),
  wifiGetList: answered(() => refuseWith(wifiList(), []), 'callbackName'),
  wifiScan: silent(async (data, view) => {
    const { callbackName } = data;
    try {
      // One call for each network: three networks give three calls, an empty scan none.
      for (const network of await wifiScan()) view.call(callbackName, true, network, { callbackName });
    } catch (error) {
      view.call(callbackName, false, {}, { callbackName, errorMsg: (error as Error).message });
    }
  }, 'callbackName'),
  wifiConnect: answered<Access>(
    async ({ ssid = '', password }) => {
      // A failed connection still answers with the `ssid`, so the page knows which attempt it was.
      await refuseWith(wifiConnect(ssid, password), { ssid });
      return { ssid };
    },
    'ssid',
    'password',
    'callbackName',
  ),
  wifiDisConnect: answered(() => wifiDisconnect(), 'callbackName'),
  wifiInfo: answered(() => wifiInfo(), 'callbackName'),
};
