import { BASE_URL } from '#/core/env';

/** The newest build for one platform, and how its users are informed. */
interface AppVersion {
  version: string;
  versionCode: number;
  /** Address of the installation package. */
  url: string;
  updateOption: string;
}

export interface AppVersionRecord {
  data: {
    drawingBaseUrl: string;
    modelBaseUrl: string;
    privateVersion: number;
    appVersion: AppVersion;
    appVersionIos?: AppVersion;
  };
}

const build = (edition: string, version: string, versionCode: number): AppVersion => ({
  version,
  versionCode,
  url: `${BASE_URL}/app-md/download/${edition}.apk`,
  updateOption: 'manual',
});

const record = (appVersion: AppVersion, appVersionIos?: AppVersion): AppVersionRecord => ({
  data: {
    drawingBaseUrl: '/construct-model/drawing',
    modelBaseUrl: '/construct-model/model',
    privateVersion: 1,
    appVersion,
    ...(appVersionIos && { appVersionIos }),
  },
});

export const standardAppVersionInfo = record(build('standard', '2.2.1', 6425));
export const kordanAppVersionInfo = record(build('kordan', '2.2.1', 126425));
export const morviskAppVersionInfo = record(build('morvisk', '2.2.11', 7301), build('morvisk', '2.2.11', 6870));
export const serrowinAppVersionInfo = record(build('serrowin', '2.1.6', 6231));
export const dorvamelAppVersionInfo = record(build('dorvamel', '2.2.0', 106333));
