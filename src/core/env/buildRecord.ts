import { clientRecord } from '#/platform/client';

/** What builds may set and nobody in the client reads. */
interface UnreadSettings {
  UPLOAD_URL_PROXY: string;
  /** The outside service that shows building models. */
  VISTREL_CONFIG: {
    URL_BASE: string;
    URL_M: string;
    URL_STATIC: string;
    URL_API: string;
    VERSION: string;
    BIM_LIB_VERSOIN: string;
  };
  WEB_HOST_PROXY: string;
  PUSH_EXPIRATION_DATE: string;
  UIBackgroundModesOthers: string;
  BASE_URL_PROXY: string;
  GIT_BRANCH: string;
}

/** Keys and passwords of the build. They are never printed. */
interface SecretSettings {
  /** MD5 digest of the password that guards the tenants' configurations; without it nobody changes them here. */
  CONFIG_ACCESS_MD5: string;
  PGY_APPKEY_ANDROID: string;
  PGY_APIKEY: string;
  RC_APP_KEY: string;
  /** Pass phrase of the scanning robot's own Wi-Fi. */
  ROBOT_WIFI_KEY: string;
  LBS_API_KEY: string;
}

/** What anybody may know of a build: the client prints it to the console at every start. */
interface OpenSettings extends UnreadSettings {
  APP_VERSION: string;
  BASE_UPLOAD_URL: string;
  /** Server of the usage events. */
  BASE_IO_URL: string;
  IO_ENVIRONMENT_NAME: string;
  /** Not empty: usage events are also posted to the API server. */
  BASE_LOCAL_IO_URL: string;
  THEME: string;
  /** The page that draws models and drawings, where it is not the one that comes with the client. */
  MODEL_PAGE_URL: string;
  /** Server of the file preview. */
  BASE_KKFILE_URL: string;
  INNER_HOST_URL_BASE: string;
  /** Replaces scheme and host of a document's address in the PDF viewer. */
  PDF_PROXY_URL: string;
  /** Digits before `GIT_COUNT` in the numeric version code. */
  X_PRODUCT_TYPE_NUMBER: string;
  /** Scheme and host of web modules that the server does not name itself. */
  WEB_MODULE_HOSTS: string[];
  /** The global name under which web modules find the client. */
  WEB_MODULE_BRIDGE: string;
  /** Other applications that web modules may tell who is logged in, by package name or address. */
  APPS_WITH_LOGIN: string[];
  /** Scripts through which the QQ browser shares, for its versions before 5.4 and for later ones. */
  QQ_SHARE_SCRIPTS: { lower: string; higher: string };
  /** Eight digits, year first. */
  BUILD_DATE: string;
  /** "1": diagnostic mode. */
  ENABLE_CONSOLE: string;
  ENABLE_CHECK_UPDATE: string;
  TEST_MODE: string;
  STANDARD_DIFF_MODE: string;
  DIFF_MODE: string;
  /** Where a 360° camera answers within its own Wi-Fi. */
  PANORAMA_CAMERA_URL: string;
  APPLE_ID: string;
  /** Edition codes whose update entries are written together with this one's. */
  REF_APP_TYPES: string[];
  OfflineHttpServerPort: string;
  APP_BEI_AN_INFO: string;
  APP_SCHEME: string;
  APP_NAME: string;
  /** The client speaks the language of the device or the address; without it, Chinese. */
  SEVERAL_LANGUAGES: string;
  /** Edition code: "standard", or a customer's. */
  APP_TYPE: string;
  BASE_URL: string;
  APP_BUILD_INFO: string;
  ENV: string;
  GIT_SHA1: string;
  GIT_COUNT: string;
}

/** What is fixed when a build is made. An empty text means off or not set. */
export interface BuildRecord extends OpenSettings, SecretSettings {}

// Only this file reads the settings of the build. The bundler replaces each `process.env.EXPO_PUBLIC_…` as it is written
// here, so the names can't be put together at run time.

export const readSecretSettings = (): SecretSettings => ({
  CONFIG_ACCESS_MD5: process.env.EXPO_PUBLIC_CONFIG_ACCESS_MD5 || '',
  PGY_APPKEY_ANDROID: process.env.EXPO_PUBLIC_PGY_APPKEY_ANDROID || '',
  PGY_APIKEY: process.env.EXPO_PUBLIC_PGY_APIKEY || '',
  RC_APP_KEY: process.env.EXPO_PUBLIC_RC_APP_KEY || '',
  ROBOT_WIFI_KEY: process.env.EXPO_PUBLIC_ROBOT_WIFI_KEY || '',
  LBS_API_KEY: process.env.EXPO_PUBLIC_LBS_API_KEY || '',
});

export function readOpenSettings(): OpenSettings {
  const sha = process.env.EXPO_PUBLIC_GIT_SHA1 || '';
  const count = process.env.EXPO_PUBLIC_GIT_COUNT || '';
  return {
    ...readUnread(),
    APP_VERSION: process.env.EXPO_PUBLIC_APP_VERSION || '',
    BASE_UPLOAD_URL: process.env.EXPO_PUBLIC_BASE_UPLOAD_URL || '',
    BASE_IO_URL: process.env.EXPO_PUBLIC_BASE_IO_URL || '',
    IO_ENVIRONMENT_NAME: process.env.EXPO_PUBLIC_IO_ENVIRONMENT_NAME || 'standard_prod',
    BASE_LOCAL_IO_URL: process.env.EXPO_PUBLIC_BASE_LOCAL_IO_URL || '',
    THEME: process.env.EXPO_PUBLIC_THEME || 'default',
    MODEL_PAGE_URL: process.env.EXPO_PUBLIC_MODEL_PAGE_URL || '',
    BASE_KKFILE_URL: process.env.EXPO_PUBLIC_BASE_KKFILE_URL || '',
    INNER_HOST_URL_BASE: process.env.EXPO_PUBLIC_INNER_HOST_URL_BASE || '',
    PDF_PROXY_URL: process.env.EXPO_PUBLIC_PDF_PROXY_URL || '/proxyKDOCOSS/',
    X_PRODUCT_TYPE_NUMBER: process.env.EXPO_PUBLIC_X_PRODUCT_TYPE_NUMBER || '',
    WEB_MODULE_HOSTS: (process.env.EXPO_PUBLIC_WEB_MODULE_HOSTS || '').split(',').filter(Boolean),
    WEB_MODULE_BRIDGE: process.env.EXPO_PUBLIC_WEB_MODULE_BRIDGE || 'TellanBridge',
    APPS_WITH_LOGIN: (process.env.EXPO_PUBLIC_APPS_WITH_LOGIN || '').split(',').filter(Boolean),
    QQ_SHARE_SCRIPTS: {
      lower: process.env.EXPO_PUBLIC_QQ_SHARE_SCRIPT_LOWER || '',
      higher: process.env.EXPO_PUBLIC_QQ_SHARE_SCRIPT_HIGHER || '',
    },
    BUILD_DATE: process.env.EXPO_PUBLIC_BUILD_DATE || clientRecord.buildDate,
    ENABLE_CONSOLE: process.env.EXPO_PUBLIC_ENABLE_CONSOLE || '',
    ENABLE_CHECK_UPDATE: process.env.EXPO_PUBLIC_ENABLE_CHECK_UPDATE || '',
    TEST_MODE: clientRecord.test ? '1' : '',
    STANDARD_DIFF_MODE: process.env.EXPO_PUBLIC_STANDARD_DIFF_MODE || '',
    DIFF_MODE: process.env.EXPO_PUBLIC_DIFF_MODE || '',
    PANORAMA_CAMERA_URL: process.env.EXPO_PUBLIC_PANORAMA_CAMERA_URL || 'http://192.168.42.1',
    APPLE_ID: process.env.EXPO_PUBLIC_APPLE_ID || '',
    REF_APP_TYPES: (process.env.EXPO_PUBLIC_REF_APP_TYPES || 'hardware').split(','),
    OfflineHttpServerPort: process.env.EXPO_PUBLIC_OFFLINE_HTTP_SERVER_PORT || '19807',
    APP_BEI_AN_INFO: process.env.EXPO_PUBLIC_APP_BEI_AN_INFO || '',
    APP_SCHEME: process.env.EXPO_PUBLIC_APP_SCHEME || 'siteclient',
    APP_NAME: process.env.EXPO_PUBLIC_APP_NAME || '澜序云',
    SEVERAL_LANGUAGES: process.env.EXPO_PUBLIC_SEVERAL_LANGUAGES || '',
    APP_TYPE: clientRecord.edition || process.env.EXPO_PUBLIC_APP_TYPE || 'standard',
    BASE_URL: clientRecord.baseUrl || process.env.EXPO_PUBLIC_BASE_URL || '',
    APP_BUILD_INFO: sha || count ? `(${sha}.${count})` : '',
    ENV: process.env.EXPO_PUBLIC_ENV || 'PRODUCT',
    GIT_SHA1: sha,
    GIT_COUNT: count,
  };
}

const readUnread = (): UnreadSettings => ({
  UPLOAD_URL_PROXY: process.env.EXPO_PUBLIC_UPLOAD_URL_PROXY || '',
  VISTREL_CONFIG: {
    URL_BASE: process.env.EXPO_PUBLIC_VISTREL_URL_BASE || '',
    URL_M: process.env.EXPO_PUBLIC_VISTREL_URL_M || '',
    URL_STATIC: process.env.EXPO_PUBLIC_VISTREL_URL_STATIC || '',
    URL_API: process.env.EXPO_PUBLIC_VISTREL_URL_API || '',
    VERSION: '',
    BIM_LIB_VERSOIN: '2.1',
  },
  WEB_HOST_PROXY: process.env.EXPO_PUBLIC_WEB_HOST_PROXY || '0.0.0.0',
  PUSH_EXPIRATION_DATE: process.env.EXPO_PUBLIC_PUSH_EXPIRATION_DATE || '2023-03',
  UIBackgroundModesOthers: process.env.EXPO_PUBLIC_UI_BACKGROUND_MODES_OTHERS || '',
  BASE_URL_PROXY: process.env.EXPO_PUBLIC_BASE_URL_PROXY || '',
  GIT_BRANCH: process.env.EXPO_PUBLIC_GIT_BRANCH || '',
});
