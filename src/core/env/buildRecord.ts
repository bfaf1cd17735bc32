import { clientRecord } from '#/platform/client';

/** Settings that builds can define but the client does not use. */
interface UnreadSettings {
  UPLOAD_URL_PROXY: string;
  /** The external service that displays building models. */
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

/** Keys and passwords of the build. They are never logged. */
interface SecretSettings {
  /** MD5 of the password for changing the tenants' configurations. Without it they cannot be changed in the client. */
  CONFIG_ACCESS_MD5: string;
  PGY_APPKEY_ANDROID: string;
  PGY_APIKEY: string;
  RC_APP_KEY: string;
  /** Password of the scanning robot's own Wi-Fi. */
  ROBOT_WIFI_KEY: string;
  LBS_API_KEY: string;
}

/** Public settings of a build. The client logs them at every start. */
interface OpenSettings extends UnreadSettings {
  APP_VERSION: string;
  BASE_UPLOAD_URL: string;
  /** Server for usage events. */
  BASE_IO_URL: string;
  IO_ENVIRONMENT_NAME: string;
  /** If not empty, usage events are also sent to the API server. */
  BASE_LOCAL_IO_URL: string;
  THEME: string;
  /** The page that displays models and drawings, if it is not the one that comes with the client. */
  MODEL_PAGE_URL: string;
  /** Server for the file preview. */
  BASE_KKFILE_URL: string;
  INNER_HOST_URL_BASE: string;
  /** Replaces the scheme and host of a document's URL in the PDF viewer. */
  PDF_PROXY_URL: string;
  /** Digits before `GIT_COUNT` in the numeric version code. */
  X_PRODUCT_TYPE_NUMBER: string;
  /** Scheme and host of web modules that the server does not list. */
  WEB_MODULE_HOSTS: string[];
  /** The global variable through which web modules call the client. */
  WEB_MODULE_BRIDGE: string;
  /** Other applications that web modules may start with the user's login, by package name or URL. */
  APPS_WITH_LOGIN: string[];
  /** Scripts for sharing in QQ Browser: for versions before 5.4, and for later ones. */
  QQ_SHARE_SCRIPTS: { lower: string; higher: string };
  /** Date as YYYYMMDD. */
  BUILD_DATE: string;
  /** "1": diagnostic mode. */
  ENABLE_CONSOLE: string;
  ENABLE_CHECK_UPDATE: string;
  TEST_MODE: string;
  STANDARD_DIFF_MODE: string;
  DIFF_MODE: string;
  /** Address of a 360° camera within its own Wi-Fi. */
  PANORAMA_CAMERA_URL: string;
  APPLE_ID: string;
  /** Edition codes whose update entries are written together with this edition's. */
  REF_APP_TYPES: string[];
  OfflineHttpServerPort: string;
  APP_BEI_AN_INFO: string;
  APP_SCHEME: string;
  APP_NAME: string;
  /** If set, the client uses the language of the device or the URL. Otherwise it is Chinese. */
  SEVERAL_LANGUAGES: string;
  /** Edition code: "standard", or that of a customer. */
  APP_TYPE: string;
  BASE_URL: string;
  APP_BUILD_INFO: string;
  ENV: string;
  GIT_SHA1: string;
  GIT_COUNT: string;
}

/** Settings that are fixed when the client is built. An empty text means off or not set. */
export interface BuildRecord extends OpenSettings, SecretSettings {}

// The bundler replaces each `process.env.EXPO_PUBLIC_…` literally, so the names cannot be composed at run time.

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
