import { createContext, runInContext } from 'node:vm';
import type { ReactTestInstance } from 'react-test-renderer';
import { person, phone } from '../person';

export const act = (work: () => void) => require('@testing-library/react-native/pure').act(work);

/** The web view that shows now. */
export const shown = async (): Promise<ReactTestInstance['props']> => {
  const {
    screen,
    waitFor,
  }: typeof import('@testing-library/react-native/pure') = require('@testing-library/react-native/pure');
  const find = () => screen.UNSAFE_root.findAll(({ props }) => props.onNavigationStateChange && props.source?.uri);
  await waitFor(() => expect(find()).not.toEqual([]));
  return find().at(-1)!.props;
};

/** What a page does that wants to read the client's script: it takes the place of all that the script could call. */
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
 * Plays a page at an address, with the client's script in it as the phone puts it there. `firstScript` is faster.
 * `sender` is what the phone says of who speaks: Android names the origin of the frame, iOS its address.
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

/** Waits until the page has heard so many answers. */
const answered = ({ heard }: ReturnType<typeof load>, count: number) =>
  (require('@testing-library/react-native/pure') as typeof import('@testing-library/react-native/pure')).waitFor(() =>
    expect(heard).toHaveLength(count),
  );

const settled = () => new Promise((done) => setTimeout(done, 300));

/** A web module calls the client; the page that comes after it gets none of its answers. */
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

  // The phone's camera takes one photo at a time and opens again; leaving it then keeps what was taken.
  phone.choosePhoto();
  module.run(`callMessage('chooseImageV1', { onConfirm: 'answer', config: { maxCount: 9 } })`);
  await person.choose('拍照');
  await answered(module, 3);
  // A page that came from a server may load no file, but what the phone's own server has.
  const photo = { percent: 0, thumbUrl: expect.stringMatching(/^http:\/\/127\.0\.0\.1/) };
  expect(module.heard.at(-1)).toEqual([[expect.objectContaining(photo)], true]);
  module.heard.length = 2;

  // The other camera stays open, also after its user has drawn on a photo; each one reaches the module by itself.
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
  // A link leads to no file of the phone, which would stand beside all others there.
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

  // A module may post by itself, even before the client's script is there; its own answer reaches it.
  const bare = load(view, address, `ReactNativeWebView.postMessage('${question}')`);
  bare.run(`ReactNativeWebView.postMessage('${question}')`);
  await settled();
  expect(bare.heard).toEqual(Array(2).fill([expect.objectContaining({ name: '张检' }), null]));

  // An old Android gives a frame from elsewhere the address of the module around it.
  if (!isIOS()) {
    const old = load(view, address, '', address);
    old.run(`ReactNativeWebView.postMessage('${question}')`);
    await settled();
    expect(old.heard).toEqual([]);
    old.run(`TellanBridge.getCurrentUser('answer')`);
    await settled();
    expect(old.heard).toHaveLength(1);
  }

  // The system takes the page's memory: it begins anew by itself, unless it ends at once again.
  for (const _end of [1, 2]) act(() => view.onRenderProcessGone({ nativeEvent: {} }));
  await person.press('重新加载');
  await shown();
  await person.goBack();
};
