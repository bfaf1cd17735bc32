import type { ExpoConfig } from 'expo/config';
import { AndroidConfig, withAndroidManifest } from 'expo/config-plugins';
import { version } from './package.json';

const {
  APP_ID = 'com.example.site',
  EXPO_PUBLIC_APP_NAME = '澜序云',
  EXPO_PUBLIC_APP_SCHEME = 'siteclient',
  EXPO_PUBLIC_APP_VERSION = version,
  EXPO_PUBLIC_BASE_URL = '',
  EXPO_PUBLIC_APPS_WITH_LOGIN = '',
  EXPO_PUBLIC_GIT_COUNT = '1',
  EXPO_PUBLIC_SEVERAL_LANGUAGES = '',
  EXPO_PUBLIC_X_PRODUCT_TYPE_NUMBER = '',
  GOOGLE_SERVICES_FILE,
  OTHER_APPS = '',
} = process.env;

/** Package names and URL schemes of other applications that web modules open. Phones hide all others from the app. */
const otherApps = [...new Set(`${OTHER_APPS},${EXPO_PUBLIC_APPS_WITH_LOGIN}`.split(',').filter(Boolean))];
const schemes = otherApps.map((app) => app.trim().replace(/:.*/, ''));
const packages = schemes.filter((name) => name.includes('.'));

/** The stores accept each build number only once. */
const buildNumber = `${EXPO_PUBLIC_X_PRODUCT_TYPE_NUMBER}${EXPO_PUBLIC_GIT_COUNT}`;

/** iPhones allow plain http only for the local network, unless the server itself has no https. */
const serverIsPlain = /^\s*http:\/\//i.test(EXPO_PUBLIC_BASE_URL);

const LINKS = 'site.client.system.LinkActivity';

/** Links open the client through a separate activity that forwards only the URL, because web pages can add data. */
const separateLinks = (manifest: AndroidConfig.Manifest.AndroidManifest): void => {
  const application = AndroidConfig.Manifest.getMainApplicationOrThrow(manifest);
  const client = AndroidConfig.Manifest.getMainActivityOrThrow(manifest);
  const filters = client['intent-filter'] ?? [];
  const links = filters.filter(({ data }) => data);
  client['intent-filter'] = filters.filter((filter) => !links.includes(filter));
  const door = {
    'android:name': LINKS,
    'android:exported': 'true',
    'android:excludeFromRecents': 'true',
    'android:taskAffinity': '',
    'android:theme': '@android:style/Theme.NoDisplay',
  } as const;
  const others = (application.activity ?? []).filter(({ $ }) => $['android:name'] !== LINKS);
  application.activity = [...others, { $: door, 'intent-filter': links }];
};

const withAndroidRules = (config: ExpoConfig): ExpoConfig =>
  withAndroidManifest(config, (mod) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(mod.modResults);
    // Devices on the site and the client's own local pages use plain http, and Android cannot make exceptions for them
    // only. The login is sent only over https, see `src/core/hosts.ts`.
    application.$['android:usesCleartextTraffic'] = 'true';
    separateLinks(mod.modResults);
    const { manifest } = mod.modResults;
    // `expo-screen-capture` needs this permission only up to Android 13. Its limit would also apply to the album.
    const photos = manifest['uses-permission']?.find(({ $ }) => $['android:name'].endsWith('.READ_MEDIA_IMAGES'));
    if (photos) Object.assign(photos.$, { 'tools:remove': 'android:maxSdkVersion' });
    manifest.queries = [
      ...(manifest.queries ?? []),
      { package: packages.map((name) => ({ $: { 'android:name': name } })) },
    ];
    return mod;
  });

/** Texts that iPhones show when they ask the user for a permission. */
const reasons = {
  NSBluetoothAlwaysUsageDescription: {
    'zh-Hans': '连接激光测距仪等测量设备时需要使用蓝牙。',
    en: 'Laser meters and other measuring devices are connected by Bluetooth.',
    es: 'Los medidores láser y otros equipos de medición se conectan por Bluetooth.',
  },
  NSCameraUsageDescription: {
    'zh-Hans': '拍摄现场照片、视频和扫码时需要使用相机。',
    en: 'The camera takes photos and videos of the site and scans codes.',
    es: 'La cámara toma fotos y vídeos de la obra y escanea códigos.',
  },
  NSLocalNetworkUsageDescription: {
    'zh-Hans': '连接现场设备和远程巡检时需要访问本地网络。',
    en: 'Devices of the site and remote inspections are reached over the local network.',
    es: 'Los equipos de la obra y las inspecciones remotas usan la red local.',
  },
  NSLocationWhenInUseUsageDescription: {
    'zh-Hans': '照片水印、现场天气和打卡需要使用您的位置。',
    en: 'Watermarks on photos, the weather of the site and clocking in need your location.',
    es: 'Las marcas de agua de las fotos, el tiempo en la obra y el fichaje necesitan su ubicación.',
  },
  NSMicrophoneUsageDescription: {
    'zh-Hans': '录制现场视频时需要使用麦克风。',
    en: 'Videos of the site are recorded with sound.',
    es: 'Los vídeos de la obra se graban con sonido.',
  },
  NSMotionUsageDescription: {
    'zh-Hans': '拍照时需要知道手机的方向。',
    en: 'Photos are turned the way you hold the phone.',
    es: 'Las fotos se giran según cómo sostiene el teléfono.',
  },
  NSPhotoLibraryAddUsageDescription: {
    'zh-Hans': '保存现场照片和视频时需要写入相册。',
    en: 'Photos and videos of the site are saved to your album.',
    es: 'Las fotos y los vídeos de la obra se guardan en su álbum.',
  },
  NSPhotoLibraryUsageDescription: {
    'zh-Hans': '选择现场照片和视频时需要访问相册。',
    en: 'You choose photos and videos of the site from your album.',
    es: 'Usted elige fotos y vídeos de la obra de su álbum.',
  },
};

const reasonsIn = (language: 'zh-Hans' | 'en' | 'es') => {
  const texts = Object.fromEntries(Object.entries(reasons).map(([key, reason]) => [key, reason[language]]));
  // The client never reads the location in the background, but the app store requires a reason from any app that could.
  return {
    ...texts,
    NSLocationAlwaysAndWhenInUseUsageDescription: reasons.NSLocationWhenInUseUsageDescription[language],
  };
};

const locales = { en: { ios: reasonsIn('en') }, es: { ios: reasonsIn('es') } };

const config: ExpoConfig = {
  ...(EXPO_PUBLIC_SEVERAL_LANGUAGES && { locales }),
  name: EXPO_PUBLIC_APP_NAME,
  slug: 'site-client',
  scheme: EXPO_PUBLIC_APP_SCHEME,
  version: EXPO_PUBLIC_APP_VERSION,
  userInterfaceStyle: 'light',
  icon: './images/app_icon.png',
  plugins: [
    ['expo-splash-screen', { image: './images/splash.png', backgroundColor: '#ffffff', imageWidth: 200 }],
    'expo-camera',
    'expo-image-picker',
    ['expo-media-library', { granularPermissions: ['photo', 'video'] }],
    ['expo-location', { locationAlwaysPermission: false }],
    ['expo-secure-store', { faceIDPermission: false }],
    [
      'expo-localization',
      { supportedLocales: { ios: EXPO_PUBLIC_SEVERAL_LANGUAGES ? ['zh-Hans', 'en', 'es'] : ['zh-Hans'] } },
    ],
    ['expo-notifications', { icon: './images/app_icon_foreground.png', color: '#1f7ff8', defaultChannel: 'messages' }],
    // Needed to hear meetings while the screen is off.
    ['expo-video', { supportsPictureInPicture: true }],
    ['react-native-ble-manager', { neverForLocation: true }],
  ],
  android: {
    package: APP_ID,
    versionCode: Number(buildNumber),
    ...(GOOGLE_SERVICES_FILE && { googleServicesFile: GOOGLE_SERVICES_FILE }),
    adaptiveIcon: { foregroundImage: './images/app_icon_foreground.png', backgroundColor: '#1f7ff8' },
    // A backup would copy the login to another device.
    allowBackup: false,
    // Meetings play and record sound at the same time.
    permissions: ['android.permission.MODIFY_AUDIO_SETTINGS'],
    // Permissions that packages request but the client does not use.
    blockedPermissions: [
      'android.permission.ACTIVITY_RECOGNITION',
      'android.permission.READ_MEDIA_AUDIO',
      'android.permission.SYSTEM_ALERT_WINDOW',
    ],
  },
  ios: {
    bundleIdentifier: APP_ID,
    buildNumber,
    // Older versions reject file names with Chinese characters or spaces.
    deploymentTarget: '17.0',
    supportsTablet: true,
    // Otherwise an iPad ignores a page's request to stay upright.
    requireFullScreen: true,
    // To connect to the Wi-Fi of measuring devices on the site.
    entitlements: {
      'com.apple.developer.networking.HotspotConfiguration': true,
      'com.apple.developer.networking.wifi-info': true,
    },
    infoPlist: {
      CFBundleDevelopmentRegion: 'zh-Hans',
      ...reasonsIn('zh-Hans'),
      LSApplicationQueriesSchemes: schemes,
      // Never set both: the system ignores the first if the second is present.
      NSAppTransportSecurity: serverIsPlain ? { NSAllowsArbitraryLoads: true } : { NSAllowsLocalNetworking: true },
    },
  },
  web: { bundler: 'metro', output: 'single', lang: 'zh-CN', favicon: './images/favicon.png' },
  experiments: { tsconfigPaths: true },
};

export default withAndroidRules(config);
