/*
 * Lets a web page drive the scanning robot by passing its requests to `callRobot`. Short commands
 * answer once, with a result or the reason for a failure. The two sync actions run longer and
 * report their end through `finish` as events to the page's callback. State changes are a
 * subscription kept on the view under one shared key, so a new listener replaces the previous one.
 */
import { BASE_CONFIG, BASE_URL } from '#/core/env';
import { platformName } from '#/platform/client';
import { callRobot, onRobotState } from '#/platform/device/siteRobot';
import { answeredBy, flag, type PageData, type Plugin, silent } from '../action';
import type { PageView } from '../PageView';
import { Refusal } from '../refusal';
import { parsed } from '../script';

const STATE = 'robot state';

/** (true, result), or (false, reason) */
const outcome = answeredBy(({ ok, result, reason }) => [ok, ok ? result : reason]);

type Fields = Record<string, unknown>;

/**
 * Text is passed on as it is, so JSON that is already serialised is not quoted a second time. Null
 * and undefined become "{}".
 */
const asText = (value: unknown): string => (typeof value === 'string' ? value : JSON.stringify(value ?? {}));

/**
 * The robot gets the parameters as JSON text, "{}" if there are none, and its reply is dropped.
 */
const scan = (name: string) =>
  flag<Fields>(
    async ({ scanParameters }) => void (await callRobot(name, JSON.stringify(scanParameters ?? {}))),
    'scanParameters',
    'callbackName',
  );

/** For long tasks. The page receives the end as an event. */
const finish = async (data: PageData, view: PageView, work: Promise<object>): Promise<void> => {
  // A failure of the work becomes an event with `type` "error" instead of a rejection. The fields
  // of the result are spread after `type`, so a result with its own `type` would replace
  // "finished".
  try {
    view.call(data.callbackName, true, { type: 'finished', ...(await work) });
  } catch (error) {
    view.call(data.callbackName, false, { type: 'error', errorMsg: (error as Error).message });
  }
};

/** Older robots spell this field with a capital letter. */
const withStatusKey = (value: unknown): unknown =>
  parsed(asText(value).replaceAll('"ScanRecordStatus"', '"scanRecordStatus"'));

/**
 * A scanning robot, which the phone reaches over the robot's own Wi-Fi. Builds without the manufacturer's software
 * reject these actions.
 */
export const robot: Plugin = {
  robotInit: outcome<{ initParams?: Fields }>(
    async ({ initParams = {} }) => {
      // The host comes after the page's parameters, so a page cannot choose another one. The
      // answer below returns the parameters without it.
      await callRobot('robotInit', { ...initParams, host: BASE_URL });
      return initParams;
    },
    'initParams',
    'callbackName',
  ),
  robotWifiInfo: outcome(() => callRobot('wifiInfo'), 'callbackName'),
  robotWifiList: outcome(async () => parsed(asText(await callRobot('wifiGetList'))), 'callbackName'),
  robotConnect: flag<{ ssid?: string }>(
    async ({ ssid }) => {
      // Refuses on iOS before the robot is called, with an empty text as the reason.
      if (platformName === 'ios') throw new Refusal('');
      await callRobot('robotConnect', ssid, BASE_CONFIG.ROBOT_WIFI_KEY);
    },
    'ssid',
    'callbackName',
  ),
  robotDisConnect: flag(async () => void (await callRobot('robotDisConnect')), 'callbackName'),
  robotStartScan: scan('robotStartScan'),
  robotMoreScan: scan('robotMoreScan'),
  robotStopScan: flag(async () => void (await callRobot('robotStopScan')), 'callbackName'),
  robotGetScanList: outcome<{ searchParams?: Fields }>(
    async ({ searchParams = {} }) => {
      // Only text values are passed on: { name: "a", page: 1 } reaches the robot as { name: "a" }.
      const texts = Object.entries(searchParams).filter(([, value]) => typeof value === 'string');
      // `Object` lets the line read `list` from a reply of any kind. Without a list, the page gets
      // an empty one.
      const { list } = Object((await callRobot('robotGetScanList', Object.fromEntries(texts))) ?? {});
      return withStatusKey(list ?? []);
    },
    'searchParams',
    'callbackName',
  ),
  robotUploadSync: silent<{ scanRecords?: unknown }>(
    (data, view) => {
      // The work begins before "start" is sent, but its outcome is handled only after this
      // function has returned, so "start" comes before "finished" or "error".
      const work = callRobot('robotUploadSync', asText(data.scanRecords));
      view.call(data.callbackName, true, { type: 'start' });
      return finish(
        data,
        view,
        work.then((tasks) => ({ tasks: withStatusKey(tasks) })),
      );
    },
    'scanRecords',
    'callbackName',
  ),
  robotRepairSync: silent<Fields>(
    (data, view) =>
      finish(
        data,
        view,
        callRobot('robotRepairSync', data.searchParams).then(() => ({})),
      ),
    'searchParams',
    'callbackName',
  ),
  robotInfo: outcome(() => callRobot('robotInfo'), 'callbackName'),
  robotIsConnect: outcome(async () => Boolean(await callRobot('robotIsConnect')), 'callbackName'),
  robotCheckRepair: answeredBy(({ ok, result, reason }) => (ok ? [result] : [false, reason]))<Fields>(
    ({ searchParams }) => callRobot('robotCheckRepair', searchParams),
    'searchParams',
    'callbackName',
  ),
  robotDeleteScanRecord: flag<Fields>(
    async ({ searchParams }) => void (await callRobot('deleteScanRecordSync', searchParams)),
    'searchParams',
    'callbackName',
  ),
  robotAddStateChangeListener: silent(({ callbackName }, view) => {
    // The old listener is stopped first, even if no new one follows. Calling the action without a
    // callback name therefore ends the subscription.
    view.stop(STATE);
    if (!callbackName) return;
    // An event { type: "moved", x: 1 } calls the page's function with "moved", then { x: 1 }, then
    // an object that repeats the callback name.
    const report = ({ type, ...others }: Fields) => view.call(callbackName, type, others, { callbackName });
    view.listen(STATE, onRobotState(report));
  }, 'callbackName'),
};
