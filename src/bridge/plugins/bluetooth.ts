import { on } from '#/platform/events';
import { BleInstance } from '#/services/measuringDevices';
import { type Plugin, silent } from '../action';
import type { PageView } from '../PageView';
import { refuseUnfinished } from '../refusal';
import { bridgeSlots } from '../slots';

const READINGS = 'device readings';
const STATE = 'device state';

/** For each page, its function that receives the connection state of a device. */
const stateCallbacks = new WeakMap<PageView, string>();

const reportState = (view: PageView, connected: boolean): void => {
  const callbackName = stateCallbacks.get(view);
  view.call(callbackName, { connected }, { callbackName });
};

/**
 * Measuring devices. A page registers its callback functions once, and the reply to a request for the current state
 * goes to the same function.
 */
export const bluetooth: Plugin = {
  addBleDataUpdate: silent(({ callbackName }, view) => {
    const report = (reading: unknown) => view.call(callbackName, reading, { callbackName });
    view.listen(READINGS, on('BleDataUpdate', report));
  }, 'callbackName'),
  removeBleDataUpdate: silent((_data, view) => void view.stop(READINGS)),
  addBleStateChange: silent(({ callbackName }, view) => {
    stateCallbacks.set(view, callbackName ?? '');
    view.listen(
      STATE,
      on('BleStateChange', (connected) => reportState(view, connected)),
    );
  }, 'callbackName'),
  removeBleStateChange: silent((_data, view) => {
    stateCallbacks.delete(view);
    view.stop(STATE);
  }),
  isBleConnected: silent(async (_data, view) => reportState(view, await BleInstance.isPeripheralConnected())),
  bleSelectDevice: silent<{ devices?: string[] }>(({ devices }) =>
    (bridgeSlots.selectDevice ?? refuseUnfinished)(devices),
  ),
};
