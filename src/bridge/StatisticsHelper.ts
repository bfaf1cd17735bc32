import { BASE_CONFIG, BASE_URL } from '#/core/env';
import { inLanguage } from '#/core/i18n';
import { platformName } from '#/platform/client';
import type { WebPageSource } from '#/platform/window/WebPage';

/** Web pages of the client itself. */
const pages = {
  STATISTICS_HTML: 'lib/statisticslib/index.html',
  STATISTICS2_HTML: 'lib/statisticslib2/index.html',
  BIM_HTML: 'lib/bimlib/index.html',
  BUILDING_SUMMARY_HTML: 'lib/h5lib/graphicProgress/buildingSummary.html',
  LOGIN_HTML: 'lib/h5lib/login/login.html',
};

/** What web modules share. */
const SHARED = 'lib/h5lib/cache/';

const STYLE_SHEET = 'pelto-ui.css';

/** Where the pages lie: on the client's server, until a phone has unpacked those that it carries. */
let home = BASE_URL;

const source = (path: string, place = home): WebPageSource & { uri: string } => ({ uri: `${place}/${path}` });

const ownPage = (path: string) => ({ uri: inLanguage(source(path).uri) });

/** What a chart page finds to tell the screen around it what its user does. */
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

/** Its server, its query, and its route behind "#" without the query of its own, which then is the one that counts. */
const getUrlData = (address: string): { baseUrl: string; params?: string; hash?: string } => {
  const [scheme = '', rest] = address.split('//');
  if (!rest) return { baseUrl: address };
  const baseUrl = `${scheme}//${rest.split('/')[0]}/`;
  const place = address.indexOf('#');
  if (place < 0) return { baseUrl, params: address.split('?')[1] };
  const [route = '', params] = address.slice(place + 1).split('?');
  return { baseUrl, params, hash: `#${route}` };
};

/** Tells a page on a phone where the shared style sheet lies, and by which client it is opened. */
const loadCacheFile = async (address: string): Promise<string> => {
  if (platformName === 'web' || (platformName === 'ios' && address.startsWith('https://'))) return address;
  const values = [source(SHARED).uri, BASE_CONFIG.APP_BUILD_INFO].map(encodeURIComponent);
  return `${address}${getUrlData(address).params ? '&' : '?'}cachePath=${values[0]}&rnabi=${values[1]}`;
};

/** The client's own web pages: where they lie, and the scripts that start their charts. */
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
  /** Of the client's files that web modules ask for by name. */
  findFileName: (name: string) => (name === STYLE_SHEET ? source(SHARED + STYLE_SHEET) : undefined),
  getUrlData,
  loadCacheFile,
  /** The folder that configured addresses mean by "{localPath}". */
  loadLocalPath: (): string => source(SHARED).uri,
  /** Web modules find the client's style sheet there: on the device only those that lie on the device themselves. */
  loadCachePath: (origin = ''): string => source(SHARED, home.startsWith(origin) ? home : BASE_URL).uri,
};
