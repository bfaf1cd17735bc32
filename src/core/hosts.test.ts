/**
 * Checks which pages may call the client and which addresses receive the login. Main, file and
 * event server get different origins before the hosts are loaded, then modules are registered, and
 * each row of the table asks both questions.
 */
const settings = {
  BASE_URL: 'https://site.example',
  BASE_UPLOAD_URL: 'https://files.example',
  BASE_IO_URL: 'https://events.example',
};
Object.assign(globalThis, { storage: settings });
/**
 * A require, because an import would run before the assignment above, and the own origins are
 * computed on loading.
 */
const { hasBridge, receivesLogin, trustModule }: typeof import('./hosts') = require('./hosts');

beforeAll(() => {
  trustModule('https://module.example:8443/start?x=1');
  // The server also returns URLs of files.
  trustModule('https://files.example/report.html');
  trustModule('http://open.example/start');
  // The device's own local server.
  trustModule('http://127.0.0.1:19807');
});
afterAll(() => Reflect.deleteProperty(globalThis, 'storage'));

test.each([
  ['https://SITE.example/h5/a.html', true, true],
  ['https://module.example:8443/other', true, true],
  ['https://files.example/report.html', false, true],
  ['https://events.example/', false, false],
  ['https://module.example/', false, false],
  ['http://site.example/', false, false],
  ['http://open.example/start', false, false],
  ['http://127.0.0.1:19807/package/index.html', true, true],
  ['http://127.0.0.1.evil.example/', false, false],
  ['https://site.example.evil/', false, false],
  ['https://site.example@evil.example/', false, false],
  ['file:///documents/client.db', false, false],
  ['', false, false],
])('%s may call the client: %s, receives the login: %s', (address, mayCall, isTold) => {
  expect([hasBridge(address), receivesLogin(address)]).toEqual([mayCall, isTold]);
});
