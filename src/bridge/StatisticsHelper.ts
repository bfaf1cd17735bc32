import { BASE_CONFIG, BASE_URL } from '#/core/env';
import { inLanguage } from '#/core/i18n';
import { platformName } from '#/platform/client';
import type { WebPageSource } from '#/platform/window/WebPage';

/** The client's own web pages. */
const pages = {
  STATISTICS_HTML: 'lib/statisticslib/index.html',
  STATISTICS2_HTML: 'lib/statisticslib2/index.html',
  BIM_HTML: 'lib/bimlib/index.html',
  BUILDING_SUMMARY_HTML: 'lib/h5lib/graphicProgress/buildingSummary.html',
  LOGIN_HTML: 'lib/h5lib/login/login.html',
};

/** Folder of the files that web modules share. */
const SHARED = 'lib/h5lib/cache/';

const STYLE_SHEET = 'pelto-ui.css';

/** Base address of the pages: the client's server, until a phone has unpacked its own copies. */
let home = BASE_URL;

const source = (path: string, place = home): WebPageSource & { uri: string } => ({ uri: `${place}/${path}` });

const ownPage = (path: string) => ({ uri: inLanguage(source(path).uri) });

/** Script with which a chart page reports the user's actions to the screen around it. */
const getCoreJS = (): string => `
window.callMessage = function (action, data) {
  if (action === undefined) action = 'unknown';
  if (action) window.ReactNativeWebView.postMessage(JSON.stringify({ action: action, data: data || {} }));
  else console.log('无效调用');
};
window.StatisticsNativeEvent = { call: window.callMessage };
['filterByCompany', 'jumpToList', 'shareChart', 'loadData', 'fullScreen', 'closeFullScreen'].forEach(function (name) {
  window.StatisticsNativeEvent[name] = function (data) { window.callMessage(name, data); };
});
`;

/**
 * Splits an address into its server, its query, and its route after "#". If there is a route, its own query is
 * returned.
 */
const getUrlData = (address: string): { baseUrl: string; params?: string; hash?: string } => {
  const [scheme = '', rest] = address.split('//');
  if (!rest) return { baseUrl: address };
  const baseUrl = `${scheme}//${rest.split('/')[0]}/`;
  const place = address.indexOf('#');
  if (place < 0) return { baseUrl, params: address.split('?')[1] };
  const [route = '', params] = address.slice(place + 1).split('?');
  return { baseUrl, params, hash: `#${route}` };
};

/** Adds the address of the shared style sheet and the client's build to the address of a page on a phone. */
const loadCacheFile = async (address: string): Promise<string> => {
  if (platformName === 'web' || (platformName === 'ios' && address.startsWith('https://'))) return address;
  const values = [source(SHARED).uri, BASE_CONFIG.APP_BUILD_INFO].map(encodeURIComponent);
  return `${address}${getUrlData(address).params ? '&' : '?'}cachePath=${values[0]}&rnabi=${values[1]}`;
};

/** The addresses of the client's own web pages, and the scripts that start their charts. */
export const StatisticsHelper = {
  ...pages,
  moveTo: (address: string): void => {
    home = address;
  },
  getCoreJS,
  getLoaderInjectedJS: (): string =>
    `${getCoreJS()}if (window.StatisticsJsBridge) window.StatisticsJsBridge.renderStatistics();`,
  getLoaderFullScreenInjectedJS: (key: string): string =>
    `${getCoreJS()}if (window.StatisticsJsBridge) window.StatisticsJsBridge.renderStatisticsFullScreen(${JSON.stringify(key)});`,
  loadStatisticsSource: () => ownPage(pages.STATISTICS_HTML),
  loadStatistics2Source: () => ownPage(pages.STATISTICS2_HTML),
  loadBuildingSummarySource: () => ownPage(pages.BUILDING_SUMMARY_HTML),
  loadH5LoginSource: () => source(pages.LOGIN_HTML),
  /** Finds a file of the client that web modules request by name. */
  findFileName: (name: string) => (name === STYLE_SHEET ? source(SHARED + STYLE_SHEET) : undefined),
  getUrlData,
  loadCacheFile,
  /** Replaces "{localPath}" in configured addresses. */
  loadLocalPath: (): string => source(SHARED).uri,
  /**
   * Where web modules find the client's style sheet. Only modules that are stored on the device can load it from there.
   */
  loadCachePath: (origin = ''): string => source(SHARED, home.startsWith(origin) ? home : BASE_URL).uri,
};
