import { BASE_CONFIG } from '#/core/env';
import { bridgeOrigins } from '#/core/hosts';
import { AppTheme } from '#/core/theme';

/**
 * Additional methods for a page, with the names of their arguments. Null means one record as the only argument, "{}" a
 * record whose members count as arguments, and "...name" a list of all remaining arguments.
 */
export type PageMethods = [name: string, params: string[] | null][];

const version = { version: '5.4.0.0', mV: 5, sV: 4, fV: 0, bV: 0 };

/** The client's colours as CSS variables for pages. */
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

const ownPageCondition = (): string =>
  bridgeOrigins()
    .map((origin) => `location.protocol + '//' + location.host === ${JSON.stringify(origin)}`)
    .join(' || ');

/**
 * Files are served from the server's address, in a sandbox that sets `origin` to "null". Lock that value before the
 * script runs again. At the top level, no function's `caller` can reveal the script.
 */
const keepInSandbox = `if (window.origin === 'null') Object.defineProperty(window, 'origin', { value: 'null', writable: false, configurable: false });`;

/**
 * The script that gives a web module `callMessage`, the bridge object with a method for every action, the client's
 * colours and the page's parameters. Running it a second time has no effect. Functions passed to a method are replaced
 * by names, since only text can be sent to the client.
 *
 * Phones run this script in every page of the view. A foreign page must not read it, above all not the `secret`, and
 * may have replaced any built-in function. So the script calls nothing until it has checked the page, and runs in
 * strict mode, which hides it from the functions that it calls later.
 */
export const getLoaderInjectedJS = (
  methods: PageMethods,
  params: object | undefined,
  secret: string,
): string => `${keepInSandbox} else if (${ownPageCondition()}) (function () {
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
