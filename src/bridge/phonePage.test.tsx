import { createContext, runInContext } from 'node:vm';
import { render } from '@testing-library/react-native';
import '#/platform/testing/browserStorage';

/** A phone's web view: it runs what the client injects in the page that it shows now. */
const mockView = { props: {} as Record<string, any>, inject: (_script: string): void => undefined };
jest.mock('react-native-webview', () => ({
  WebView: (props: Record<string, any>) => {
    mockView.props = props;
    const { useImperativeHandle } = jest.requireActual('react');
    useImperativeHandle(props.ref, () => ({ injectJavaScript: (script: string) => mockView.inject(script) }));
    return null;
  },
}));
jest.mock('#/platform/WebPage', () => jest.requireActual('../platform/WebPage.tsx'));

const { BASE_URL } = require('#/core/env') as typeof import('#/core/env');
const { storage } = require('#/core/session') as typeof import('#/core/session');
const { ThirdBrowser } = require('./ThirdBrowser') as typeof import('./ThirdBrowser');

const own = BASE_URL || 'http://localhost';

/** A page at an address, with the client's script in it as a phone puts it there. */
const load = (address: string) => {
  const { protocol, host } = new URL(address);
  const heard: unknown[][] = [];
  const page: Record<string, any> = {
    location: { protocol, host },
    answer: (...values: unknown[]) => heard.push(JSON.parse(JSON.stringify(values))),
    ReactNativeWebView: {
      postMessage: (data: string) => mockView.props.onMessage({ nativeEvent: { data, url: address } }),
    },
    document: { head: { appendChild: () => undefined }, createElement: () => ({}) },
    dispatchEvent: () => true,
    Event,
    console,
  };
  page.window = page;
  createContext(page);
  const run = (script: string) => runInContext(script, page);
  mockView.inject = run;
  run(mockView.props.injectedJavaScriptBeforeContentLoaded);
  run(mockView.props.injectedJavaScript);
  return { page, heard, run };
};

const settled = () => new Promise((done) => setTimeout(done, 20));

test('a module calls the client from a phone’s web view; the page after it hears nothing', async () => {
  storage.saveLoginToken('secret', 9001);
  storage.saveUserInfo({ name: '张工' });
  await render(<ThirdBrowser source={{ uri: `${own}/module.html` }} label="模块" />);

  const module = load(`${own}/module.html`);
  module.run(`TellanBridge.getCurrentUser('answer')`);
  module.run(`TellanBridge.callRouter('getCurrentUser', {}, function (user) { answer('by function', user.name); })`);
  await settled();
  expect(module.heard).toEqual([
    [{ name: '张工' }, null],
    ['by function', '张工'],
  ]);

  // The next page of the same module has functions of the same names.
  module.run(`TellanBridge.getCurrentUser('answer')`);
  const next = load(`${own}/next.html`);
  await settled();
  expect([module.heard.length, next.heard]).toEqual([2, []]);

  next.run(`TellanBridge.getCurrentUser('answer')`);
  const foreign = load('https://elsewhere.example/');
  expect(foreign.page.TellanBridge).toBeUndefined();
  foreign.run(`ReactNativeWebView.postMessage('{"action":"getCurrentUser","data":{"callbackName":"answer"}}')`);
  await settled();
  expect([next.heard, foreign.heard]).toEqual([[], []]);
});
