import { BASE_CONFIG, BASE_URL, buildCode } from '#/core/env';

/** The newest build of an application, and how its users are told about it. */
interface VersionEntry {
  version?: string;
  versionCode?: number | string;
  /** Only for users who search for updates. */
  versionCode2?: number | string;
  nextVersion?: string;
  versionInfo?: string;
  url?: string;
  url2?: string;
  url32?: string;
  updateOption?: string;
  minVersion?: string;
  minVersionCode?: number;
}

export type Entries = Record<string, VersionEntry | null | undefined>;

const packageOf = (appType: string): string => {
  const { APP_VERSION, ENV, BUILD_DATE, GIT_SHA1 } = BASE_CONFIG;
  return `${appType}_v${[APP_VERSION, ENV, BUILD_DATE, GIT_SHA1, buildCode()].join('.')}.apk`;
};

/** With `keepsVersion`, only users who search for updates find the new build. */
const entry = (given: Entries[string], keepsVersion: boolean, code: number | string): VersionEntry => {
  const { APP_VERSION } = BASE_CONFIG;
  const known = given ?? {};
  return {
    version: (keepsVersion && known.version) || APP_VERSION,
    versionCode: (keepsVersion && known.versionCode) || code,
    versionCode2: code,
    nextVersion: APP_VERSION,
    versionInfo: '1. APP性能优化；',
    updateOption: known.updateOption || 'manual',
    minVersion: known.minVersion || '0.0.0.0',
    minVersionCode: known.minVersionCode || 0,
  };
};

const android = (known: Entries, keepsVersion: boolean): Entries => {
  const page = `${BASE_URL}/app-md/download.html`;
  return {
    appVersion: {
      ...entry(known.appVersion, keepsVersion, buildCode()),
      url: `${BASE_URL}/app-md/download/${packageOf(BASE_CONFIG.APP_TYPE)}`,
      url2: page,
      url32: `${page}?os=32`,
    },
  };
};

const ios = (known: Entries, keepsVersion: boolean): Entries => {
  const { APPLE_ID } = BASE_CONFIG;
  const store = `https://apps.apple.com/cn/app/${APPLE_ID}?mt=8`;
  return {
    appVersionIos: {
      ...entry(known.appVersionIos, keepsVersion, String(buildCode())),
      url: APPLE_ID ? store : `${BASE_URL}/app-md/download.html`,
    },
  };
};

/** Applications that are always released together with this one. */
const related = (known: Entries, keepsVersion: boolean): Entries => {
  const base = `${BASE_URL}${BASE_CONFIG.APP_TYPE === 'wqe' ? '/vomal' : ''}/app-md`;
  return Object.fromEntries(
    BASE_CONFIG.REF_APP_TYPES.filter(Boolean).map((appType) => [
      appType,
      {
        ...entry(known[appType], keepsVersion, buildCode()),
        url: `${base}/download/${packageOf(appType)}`,
        url2: `${base}/download.html?type=update`,
        url32: `${base}/download.html?type=update&os=32`,
      },
    ]),
  );
};

/** The new entries for each kind of application, made from this build. */
export const newEntries = { android, ios, related };
