import '#/platform/testing/browserStorage';
import { createContext, runInContext } from 'node:vm';
import { BASE_URL } from '#/core/env';
import { getLoaderInjectedJS } from './pageScript';

const [protocol, host] = BASE_URL.split('//');

/** A page at this address, with the messages that it has sent to the client. */
const pageAt = (origin: string) => {
  const said: string[] = [];
  const page = createContext({
    origin,
    location: { protocol, host },
    ReactNativeWebView: { postMessage: (text: string) => said.push(text) },
    document: { addEventListener: () => undefined },
  });
  runInContext('window = globalThis', page);
  return { page, said, run: (script: string) => runInContext(script, page) };
};

test("only pages with the server's origin get its functions, and no file can take that origin", () => {
  const script = getLoaderInjectedJS([['getCurrentUser', null]], undefined, 'secret');
  const own = pageAt(BASE_URL);
  own.run(script);
  expect(own.said.join()).toContain('bridgeReady');

  const paper = pageAt('null');
  paper.run(script);
  paper.run(`try { origin = '${BASE_URL}'; Object.defineProperty(window, 'origin', { value: '' }) } catch {}`);
  paper.run(script);
  expect([paper.said, paper.page.callMessage]).toEqual([[], undefined]);
});
