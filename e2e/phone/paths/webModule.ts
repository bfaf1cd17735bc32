import { createContext, runInContext } from 'node:vm';
import type { ReactTestInstance } from 'react-test-renderer';
import { person } from '../person';

/** The web view that shows now. */
const shown = async (): Promise<ReactTestInstance['props']> => {
  const {
    screen,
    waitFor,
  }: typeof import('@testing-library/react-native/pure') = require('@testing-library/react-native/pure');
  const find = () => screen.UNSAFE_root.findAll(({ props }) => props.onMessage && props.source?.uri);
  await waitFor(() => expect(find()).not.toEqual([]));
  return find().at(-1)!.props;
};

/** Plays a page at an address, with the client's script in it as the phone puts it there. */
const load = (view: ReactTestInstance['props'], address: string) => {
  const { WebView }: typeof import('../device/webView') = require('react-native-webview');
  const [, protocol, host] = /^(\w+:)\/\/([^/]*)/.exec(address) ?? [];
  const heard: unknown[][] = [];
  const page: Record<string, unknown> = {
    location: { protocol, host },
    answer: (...values: unknown[]) => heard.push(JSON.parse(JSON.stringify(values))),
    ReactNativeWebView: { postMessage: (data: string) => view.onMessage({ nativeEvent: { data, url: address } }) },
    document: { head: { appendChild: () => undefined }, createElement: () => ({}) },
    dispatchEvent: () => true,
    Event: class {},
  };
  page.window = page;
  createContext(page);
  const run = (script: string) => runInContext(script, page);
  WebView.page = run;
  run(view.injectedJavaScriptBeforeContentLoaded);
  run(view.injectedJavaScript);
  return { heard, run };
};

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

  module.run(`TellanBridge.getCurrentUser('answer')`);
  const next = load(view, address);
  await settled();
  expect([module.heard.length, next.heard]).toEqual([2, []]);

  next.run(`TellanBridge.getCurrentUser('answer')`);
  const foreign = load(view, 'https://elsewhere.example/');
  expect(foreign.run('typeof TellanBridge')).toBe('undefined');
  foreign.run(`ReactNativeWebView.postMessage('{"action":"getCurrentUser","data":{"callbackName":"answer"}}')`);
  await settled();
  expect([next.heard, foreign.heard]).toEqual([[], []]);
  await person.goBack();
};
