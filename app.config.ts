import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { ExpoConfig } from 'expo/config';
import { AndroidConfig, withAndroidManifest, withDangerousMod } from 'expo/config-plugins';

const {
  APP_ID = 'com.example.site',
  EXPO_PUBLIC_APP_NAME = '澜序云',
  EXPO_PUBLIC_APP_SCHEME = 'siteclient',
  EXPO_PUBLIC_APP_VERSION = '5.1.2',
  EXPO_PUBLIC_BASE_URL = '',
  EXPO_PUBLIC_APPS_WITH_LOGIN = '',
  GOOGLE_SERVICES_FILE,
  OTHER_APPS = '',
} = process.env;

/** Package names and link schemes of what web modules open. Phones hide all other applications from the client. */
const otherApps = [...new Set(`${OTHER_APPS},${EXPO_PUBLIC_APPS_WITH_LOGIN}`.split(',').filter(Boolean))];
const schemes = otherApps.map((app) => app.trim().replace(/:.*/, ''));
const packages = schemes.filter((name) => name.includes('.'));

/** Phones refuse unprotected addresses. They are opened for a server that has no other, and for it only. */
const serverIsPlain = /^\s*http:\/\//i.test(EXPO_PUBLIC_BASE_URL);

/** Pages that the client itself serves on the device come without protection. */
const networkRules = (plain: boolean) => `<?xml version="1.0" encoding="utf-8"?>
<network-security-config>
  <base-config cleartextTrafficPermitted="${plain}" />
  <domain-config cleartextTrafficPermitted="true">
    <domain>localhost</domain>
    <domain>127.0.0.1</domain>
  </domain-config>
</network-security-config>
`;

/** Whom the client may talk to on the phone and beyond. */
const withNetworkRules = (config: ExpoConfig): ExpoConfig => {
  const withFiles = withDangerousMod(config, [
    'android',
    (mod) => {
      // A debug build loads its code from the developer's machine.
      for (const [variant, plain] of [['main', serverIsPlain] as const, ['debug', true] as const]) {
        const folder = join(mod.modRequest.platformProjectRoot, `app/src/${variant}/res/xml`);
        mkdirSync(folder, { recursive: true });
        writeFileSync(join(folder, 'network_rules.xml'), networkRules(plain));
      }
      return mod;
    },
  ]);
  return withAndroidManifest(withFiles, (mod) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(mod.modResults);
    application.$['android:networkSecurityConfig'] = '@xml/network_rules';
    const { manifest } = mod.modResults;
    manifest.queries = [
      ...(manifest.queries ?? []),
      { package: packages.map((name) => ({ $: { 'android:name': name } })) },
    ];
    return mod;
  });
};

/** What iPhones say when they ask the user. */
const cameraPermission = '拍摄现场照片、视频和扫码时需要使用相机。';
const microphonePermission = '录制现场视频时需要使用麦克风。';
const photosPermission = '选择现场照片和视频时需要访问相册。';
const locationPermission = '照片水印和现场天气需要使用您的位置。';

const config: ExpoConfig = {
  name: EXPO_PUBLIC_APP_NAME,
  slug: 'site-client',
  scheme: EXPO_PUBLIC_APP_SCHEME,
  version: EXPO_PUBLIC_APP_VERSION,
  userInterfaceStyle: 'light',
  icon: './images/app_icon.png',
  plugins: [
    ['expo-splash-screen', { image: './images/splash.png', backgroundColor: '#ffffff', imageWidth: 200 }],
    ['expo-camera', { cameraPermission, microphonePermission }],
    ['expo-image-picker', { cameraPermission, microphonePermission, photosPermission }],
    [
      'expo-media-library',
      {
        photosPermission,
        savePhotosPermission: '保存现场照片和视频时需要写入相册。',
        granularPermissions: ['photo', 'video'],
      },
    ],
    [
      'expo-location',
      {
        locationWhenInUsePermission: locationPermission,
        locationAlwaysPermission: false,
        locationAlwaysAndWhenInUsePermission: false,
        motionUsagePermission: '拍照时需要知道手机的方向。',
      },
    ],
    ['expo-secure-store', { faceIDPermission: false }],
    ['expo-localization', { supportedLocales: { ios: ['zh-Hans'] } }],
    ['expo-notifications', { icon: './images/app_icon_foreground.png', color: '#1f7ff8', defaultChannel: 'messages' }],
  ],
  android: {
    package: APP_ID,
    ...(GOOGLE_SERVICES_FILE && { googleServicesFile: GOOGLE_SERVICES_FILE }),
    adaptiveIcon: { foregroundImage: './images/app_icon_foreground.png', backgroundColor: '#1f7ff8' },
    // Backups would carry the login to another device.
    allowBackup: false,
    // Meetings play and record at the same time.
    permissions: ['android.permission.MODIFY_AUDIO_SETTINGS'],
    // The packages ask for more than the client uses.
    blockedPermissions: [
      'android.permission.ACTIVITY_RECOGNITION',
      'android.permission.READ_MEDIA_AUDIO',
      'android.permission.SYSTEM_ALERT_WINDOW',
    ],
  },
  ios: {
    bundleIdentifier: APP_ID,
    supportsTablet: true,
    // Devices of the site have a Wi-Fi of their own.
    entitlements: {
      'com.apple.developer.networking.HotspotConfiguration': true,
      'com.apple.developer.networking.wifi-info': true,
    },
    infoPlist: {
      CFBundleDevelopmentRegion: 'zh-Hans',
      NSBluetoothAlwaysUsageDescription: '连接激光测距仪等测量设备时需要使用蓝牙。',
      LSApplicationQueriesSchemes: schemes,
      NSAppTransportSecurity: { NSAllowsArbitraryLoads: serverIsPlain, NSAllowsLocalNetworking: true },
    },
  },
  web: { bundler: 'metro', output: 'single', lang: 'zh-CN', favicon: './images/favicon.png' },
  experiments: { tsconfigPaths: true },
};

export default withNetworkRules(config);
