import { BASE_CONFIG } from '#/core/env';
import { bridgeOrigins } from '#/core/hosts';
import { AppTheme } from '#/core/theme';

/**
 * Methods that a page finds beside those of the client, with the names of their arguments; null takes one record. "{}"
 * stands for a record whose members count as arguments, "...name" for a list of all that follow.
 */
export type PageMethods = [name: string, params: string[] | null][];

const version = { version: '5.4.0.0', mV: 5, sV: 4, fV: 0, bV: 0 };

/** The client's colours, as pages use them. */
const themeRule = (): string => {
  const { primaryColor, navBarColor, navBarTintColor } = AppTheme;
  const shades = ([50, 25, 10, 65, 85] as const).map((percent) => [
    `--color-primary-${percent}`,
    AppTheme[`primaryColor${percent}`],
  ]);
  const variables = [
    ['--theme', primaryColor],
    ['--color-navBarColor', navBarColor],
    ['--color-navBarTintColor', navBarTintColor],
    ['--color-primary', primaryColor],
    ...shades,
  ].flatMap(([name, value]) => (value ? [`${name}: ${value};`] : []));
  return `span, div, body, html, :root { ${variables.join(' ')} }`;
};

const isOwnPage = (): string =>
  bridgeOrigins()
    .map((origin) => `location.protocol + '//' + location.host === ${JSON.stringify(origin)}`)
    .join(' || ');

/**
 * Papers and other files stand at the server's address, in a sandbox that leaves them no origin. They may not give
 * themselves another one before the script comes again. What is called here has no caller whom it could ask.
 */
const keepInSandbox = `if (window.origin === 'null') Object.defineProperty(window, 'origin', { value: 'null', writable: false, configurable: false });`;

/**
 * What a web module finds in its page: `callMessage`, the bridge object with a method for every action, the client's
 * colours and the parameters it was opened with. It does nothing when it comes a second time. Functions given to a
 * method get a name, since only texts reach the client.
 *
 * Phones run this text in every page that the view shows. Any other page must not learn what is in it, the `secret`
 * above all, and may have replaced every function of the language: so until it is clear whose page this is, nothing is
 * called, and nothing that is called later can be asked who called it.
 */
export const getLoaderInjectedJS = (
  methods: PageMethods,
  params: object | undefined,
  secret: string,
): string => `${keepInSandbox} else if (${isOwnPage()}) (function () {
  'use strict';
  if (window.hasQuarin) return;
  window.hasQuarin = true;
  var page = window.bridgePage = Math.random().toString(36).slice(2) + Date.now().toString(36);
  var send = function (action, data) {
    var message = { action: action, data: data, page: page, secret: ${JSON.stringify(secret)} };
    window.ReactNativeWebView.postMessage(JSON.stringify(message));
  };
  window.bridgeRepeat = send;
  window.callMessage = function (action, data) {
    if (action === undefined) action = 'unknown';
    if (action) send(action, data || {});
    else console.log('无效调用');
  };
  var named = 0;
  var nameOf = function (call, once) {
    var name = 'bridgeCallback_' + (named += 1);
    window[name] = function () {
      if (once) delete window[name];
      return call.apply(null, arguments);
    };
    return name;
  };
  var bridge = Object.assign({}, ${JSON.stringify(version)}, { params: ${JSON.stringify(params ?? {})} });
  bridge.callRouter = function (action, data, callback, callbackOnce) {
    var sent = {};
    for (var member in data) sent[member] = typeof data[member] === 'function' ? nameOf(data[member]) : data[member];
    if (callback) sent.callbackName = nameOf(callback, callbackOnce !== false);
    window.callMessage(action, sent);
  };
  ${JSON.stringify(methods)}.forEach(function (method) {
    bridge[method[0]] = function (first) {
      var values = Array.from(arguments), data = first;
      if (method[1]) {
        data = {};
        method[1].forEach(function (name, index) {
          if (name === '{}') Object.assign(data, values[index]);
          else if (name.slice(0, 3) === '...') data[name.slice(3)] = values.slice(index);
          else data[name] = values[index];
        });
      }
      bridge.callRouter(method[0], data);
    };
  });
  window[${JSON.stringify(BASE_CONFIG.WEB_MODULE_BRIDGE)}] = bridge;
  var start = function () {
    var style = document.createElement('style');
    style.textContent = ${JSON.stringify(themeRule())};
    document.head.appendChild(style);
    window.dispatchEvent(new Event('bridgeReady'));
  };
  if (document.head) start();
  else document.addEventListener('DOMContentLoaded', start);
  send('bridgeReady', {});
})();`;
