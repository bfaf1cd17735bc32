import type { ExpoConfig } from 'expo/config';

const {
  APP_ID = 'com.example.site',
  EXPO_PUBLIC_APP_NAME = '澜序云',
  EXPO_PUBLIC_APP_SCHEME = 'siteclient',
  EXPO_PUBLIC_APP_VERSION = '5.1.2',
} = process.env;

const config: ExpoConfig = {
  name: EXPO_PUBLIC_APP_NAME,
  slug: 'site-client',
  scheme: EXPO_PUBLIC_APP_SCHEME,
  version: EXPO_PUBLIC_APP_VERSION,
  userInterfaceStyle: 'light',
  icon: './images/app_icon.png',
  plugins: [['expo-splash-screen', { image: './images/splash.png', backgroundColor: '#ffffff', imageWidth: 200 }]],
  android: {
    package: APP_ID,
    adaptiveIcon: { foregroundImage: './images/app_icon_foreground.png', backgroundColor: '#ffffff' },
  },
  ios: { bundleIdentifier: APP_ID, supportsTablet: true },
  web: { bundler: 'metro', output: 'single', lang: 'zh-CN', favicon: './images/favicon.png' },
  experiments: { tsconfigPaths: true },
};

export default config;
