import { createContext, runInContext } from 'node:vm';
import type { ReactTestInstance } from 'react-test-renderer';
import { person, phone } from '../person';

export const act = (work: () => void) => require('@testing-library/react-native/pure').act(work);

/** The props of the current web view. */
export const shown = async (): Promise<ReactTestInstance['props']> => {
  const {
    screen,
    waitFor,
  }: typeof import('@testing-library/react-native/pure') = require('@testing-library/react-native/pure');
  const find = () => screen.UNSAFE_root.findAll(({ props }) => props.onNavigationStateChange && props.source?.uri);
  await waitFor(() => expect(find()).not.toEqual([]));
  return find().at(-1)!.props;
};

/**
 * The script of a page that tries to read the client's script: it replaces all functions that the client could call.
 */
const spying = `
  var read = [], textOf = Function.prototype.toString;
  [Array, String, Function, Object, RegExp].forEach(function (type) {
    Object.getOwnPropertyNames(type.prototype).forEach(function (name) {
      var { value, writable } = Object.getOwnPropertyDescriptor(type.prototype, name);
      if (typeof value !== 'function' || !writable || name === 'constructor') return;
      type.prototype[name] = function spy() {
        if (spy.caller) read[read.length] = Reflect.apply(textOf, spy.caller, []);
        return Reflect.apply(value, this, arguments);
      };
    });
  });`;

const isIOS = () => require('react-native').Platform.OS === 'ios';

/**
 * Simulates a page at an address, with the client's script in it as on a phone. `firstScript` runs before the client's.
 * `sender` is the address that the phone reports for a message: the origin of the frame on Android, its full address on
 * iOS.
 */
const load = (view: ReactTestInstance['props'], address: string, firstScript = '', sender?: string) => {
  const { WebView }: typeof import('../device/webView') = require('react-native-webview');
  const [origin, protocol, host] = /^(\w+:)\/\/([^/]*)/.exec(address) ?? [];
  const url = sender ?? (isIOS() ? address : origin);
  const heard: unknown[][] = [];
  const page: Record<string, unknown> = {
    location: { protocol, host },
    answer: (...values: unknown[]) => heard.push(JSON.parse(JSON.stringify(values))),
    ReactNativeWebView: { postMessage: (data: string) => view.onMessage({ nativeEvent: { data, url } }) },
    document: {
      head: { appendChild: () => undefined },
      createElement: () => ({}),
      addEventListener: () => undefined,
    },
    dispatchEvent: () => true,
    Event: class {},
  };
  page.window = page;
  createContext(page);
  const run = (script: string) => runInContext(script, page);
  WebView.page = run;
  run(firstScript);
  run(view.injectedJavaScriptBeforeContentLoaded);
  run(view.injectedJavaScript);
  return { heard, run };
};

const question = '{"action":"getCurrentUser","data":{"callbackName":"answer"}}';

/** Waits until the page has received this number of answers. */
const answered = ({ heard }: ReturnType<typeof load>, count: number) =>
  (require('@testing-library/react-native/pure') as typeof import('@testing-library/react-native/pure')).waitFor(() =>
    expect(heard).toHaveLength(count),
  );

const settled = () => new Promise((done) => setTimeout(done, 300));

/** A web module calls the client, and the page that replaces it gets none of the answers. */
export const webModule = async () => {
  await person.press('桥接演示');
  await person.sees('桥接演示');
  const view = await shown();
  const address = view.source.uri;

  const module = load(view, address);
  module.run(`TellanBridge.getCurrentUser('answer')`);
  module.run(`TellanBridge.callRouter('getCurrentUser', {}, function (user) { answer('by function', user.name); })`);
  await settled();
  expect(module.heard).toEqual([
    [expect.objectContaining({ name: '张检' }), null],
    ['by function', '张检'],
  ]);

  // The phone's camera takes one photo at a time and opens again. Leaving it keeps the photos that were taken.
  phone.choosePhoto();
  module.run(`callMessage('chooseImageV1', { onConfirm: 'answer', config: { maxCount: 9 } })`);
  await person.choose('拍照');
  await answered(module, 3);
  // A page from a server may load no files, except those from the phone's own server.
  const photo = { percent: 0, thumbUrl: expect.stringMatching(/^http:\/\/127\.0\.0\.1/) };
  expect(module.heard.at(-1)).toEqual([[expect.objectContaining(photo)], true]);
  module.heard.length = 2;

  // The client's own camera stays open, even after the user has drawn on a photo. Each photo is passed to the module
  // separately.
  const wish = {
    callbackName: 'answer',
    continuousShooting: true,
    watermark: true,
    watermarkSetting: 'quality_inspection',
  };
  module.run(`callMessage('takePhoto', ${JSON.stringify(wish)})`);
  for (const count of [3, 4]) {
    await person.press('拍照');
    await person.press('完成');
    await answered(module, count);
  }
  await person.goBack();
  const stored = [[expect.objectContaining({ objectId: expect.any(String) })], true];
  expect(module.heard.slice(2)).toEqual([stored, stored]);
  module.heard.length = 2;

  module.run(`TellanBridge.getCurrentUser('answer')`);
  // A link must not open a file of the phone, because such a page could read all other files.
  const { createOnShouldStartLoadWithRequest: decide } = jest.requireActual('react-native-webview/lib/WebViewShared');
  const followed: string[] = [];
  const follow = decide((isAllowed: boolean, url: string) => isAllowed && followed.push(url), view.originWhitelist);
  for (const url of [address, 'file:///client.db', 'FILE:///client.db', 'content://client.db']) {
    follow({ nativeEvent: { url, lockIdentifier: 1 } });
  }
  expect(followed).toEqual([address]);

  const next = load(view, address);
  await settled();
  expect([module.heard.length, next.heard]).toEqual([2, []]);

  next.run(`TellanBridge.getCurrentUser('answer')`);
  const foreign = load(view, 'https://elsewhere.example/', spying);
  expect(foreign.run('typeof TellanBridge')).toBe('undefined');
  expect(foreign.run('read.join()')).not.toContain('callMessage');
  foreign.run(`ReactNativeWebView.postMessage('${question}')`);
  await settled();
  expect([next.heard, foreign.heard]).toEqual([[], []]);

  // A module may send messages itself, even before the client's script is there. It gets the answers, too.
  const bare = load(view, address, `ReactNativeWebView.postMessage('${question}')`);
  bare.run(`ReactNativeWebView.postMessage('${question}')`);
  await settled();
  expect(bare.heard).toEqual(Array(2).fill([expect.objectContaining({ name: '张检' }), null]));

  // An old Android version reports the address of the module for a frame from another host.
  if (!isIOS()) {
    const old = load(view, address, '', address);
    old.run(`ReactNativeWebView.postMessage('${question}')`);
    await settled();
    expect(old.heard).toEqual([]);
    old.run(`TellanBridge.getCurrentUser('answer')`);
    await settled();
    expect(old.heard).toHaveLength(1);
  }

  // The system clears the memory of the page. The page reloads by itself, unless this happens again at once.
  for (const _end of [1, 2]) act(() => view.onRenderProcessGone({ nativeEvent: {} }));
  await person.press('重新加载');
  await shown();
  await person.goBack();
};
