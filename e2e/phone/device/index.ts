// What a phone provides for the client's JavaScript: the start-up code of React Native and Expo, with stand-ins only
// for the native side.
import { makeDisk } from './disk';
import { makeMeter } from './meter';
import { makeModules } from './modules';
import { makeNetwork } from './network';
import { makeNotifications } from './notifications';
import { installPackages } from './packages';
import { makePictures } from './pictures';
import { makeQuestions } from './questions';
import { sqliteReady } from './sqlite';
import { makeViews } from './views';
import { WebView } from './webView';

const platform = process.env.EXPO_OS as 'android' | 'ios';
const server = process.env[`${platform}_SERVER`];
// One phone uses a server with HTTPS, as most do, the other one a server without it.
process.env.EXPO_PUBLIC_BASE_URL = platform === 'android' ? server?.replace('http:', 'https:') : server;
const disk = makeDisk(platform);
const pictures = makePictures(disk);
const views = makeViews(platform, disk, pictures);

/** The phone, as its user handles it. */
export interface Phone {
  platform: 'android' | 'ios';
  ready: Promise<void>;
  /** Adds a photo to the album and selects it the next time the client asks for one. */
  choosePhoto(): void;
  /** Holds a QR code in front of the camera. */
  holdUp(code?: string): void;
  /** Taps a notification with this message of the first tenant, while the client is closed. */
  tapNotification(message: object): void;
  /** Measures something with the Bluetooth meter beside the phone. */
  measure(text: string): void;
  /** The content of every file that the phone has uploaded. */
  sent: string[];
  /** Gives the client new React Native globals at each of its starts. */
  boot(): void;
  /** Without a network, as in a basement, every request fails. */
  setNetwork(isThere: boolean): void;
  /** Whether the client runs. */
  isOpen: boolean;
  /** Aborts the running requests, as when the client ends. */
  hangUp(): void;
}

const meter = makeMeter();
let album: string[] = [];
let heldUp: string | undefined;
let hasNetwork = true;
const connection = () => ({
  type: hasNetwork ? 'wifi' : 'none',
  isConnected: hasNetwork,
  isInternetReachable: hasNetwork,
  details: {},
});
const phone: Phone = {
  platform,
  ready: sqliteReady,
  choosePhoto: () => {
    album = [pictures.draw({ width: 3000, height: 4000 }, 'ImagePicker', 'from the album')];
  },
  holdUp: (code) => {
    heldUp = code;
  },
  tapNotification: (message) => notifications.tap({ mobileData: JSON.stringify(message), tenantId: '101' }),
  measure: meter.tells,
  sent: [],
  boot() {
    const globals = globalThis as any;
    jest.requireActual('react-native/Libraries/Core/setUpXHR');
    const { URL, URLSearchParams } = jest.requireActual('expo/src/winter/url');
    Object.assign(globals, { URL, URLSearchParams });
    jest.requireActual('expo/src/winter/FormData').installFormDataPatch(globals.FormData);
    jest.requireActual('expo/src/winter/AbortSignal').installAbortSignalPatch(globals.AbortSignal);
  },
  setNetwork(isThere) {
    hasNetwork = isThere;
    emit('netInfo.networkStatusDidChange', connection());
  },
  isOpen: false,
  hangUp() {
    phone.isOpen = false;
    network.end();
    disk.end();
  },
};
Object.assign(globalThis, { phone });

const chosen = () => {
  const photos = album;
  album = [];
  return photos;
};

// biome-ignore lint/suspicious/noReactNativeDeepImports: the native side stands below what the package offers
const { default: NativeModules } = require('react-native/Libraries/BatchedBridge/NativeModules');
const emit = (name: string, payload: unknown) => require('react-native').DeviceEventEmitter.emit(name, payload);

const questions = makeQuestions(process.env.ANDROID_PERMISSIONS?.split(',') ?? []);
const notifications = makeNotifications(platform, questions);
const expoModules = makeModules({
  platform,
  disk,
  pictures,
  chosen,
  album: () => album,
  code: () => heldUp,
  notifications: notifications.modules,
  questions,
});
const network = makeNetwork({
  platform,
  real: disk.real,
  emit,
  isOpen: () => phone.isOpen,
  hasNetwork: () => hasNetwork,
  onFile: (content) => phone.sent.push(content),
});

const nativeModules = {
  ...network.modules,
  BleManager: meter.native,
  RNViewShot: views.RNViewShot,
  RNCNetInfo: {
    getCurrentState: async () => connection(),
    configure: () => undefined,
    addListener: () => undefined,
    removeListeners: () => undefined,
  },
  RNCGeolocation: { setConfiguration: () => undefined, addListener: () => undefined, removeListeners: () => undefined },
  ImageLoader: {
    getSize: async () => (platform === 'ios' ? [3000, 4000] : { width: 3000, height: 4000 }),
    getSizeWithHeaders: async () => ({ width: 3000, height: 4000 }),
    prefetchImage: async () => true,
    queryCache: async () => ({}),
  },
  PermissionsAndroid: questions.PermissionsAndroid,
  PlatformConstants: {
    getConstants: () => ({ reactNativeVersion: { major: 0, minor: 86, patch: 3 }, Version: 35, osVersion: '18.5' }),
  },
};
// The stand-ins of the preset are getters, so a plain assignment would fail.
for (const [name, value] of Object.entries(nativeModules))
  Object.defineProperty(NativeModules, name, { value, configurable: true });

jest.doMock('react-native/Libraries/Components/View/View', () => ({ __esModule: true, default: views.laidOut() }));
jest.doMock('react-native/Libraries/Image/Image', () => ({ __esModule: true, default: views.loaded() }));
jest.doMock('react-native/Libraries/ReactNative/RendererProxy', () => ({
  ...jest.requireActual('@react-native/jest-preset/jest/mocks/RendererProxy'),
  findNodeHandle: views.findNodeHandle,
}));
jest.doMock('expo-modules-core', () => {
  const { EventEmitter, NativeModule, SharedObject, SharedRef } = (globalThis as any).expo;
  return {
    ...jest.requireActual('expo-modules-core'),
    EventEmitter,
    NativeModule,
    SharedObject,
    SharedRef,
    requireOptionalNativeModule: expoModules.findOptional,
    requireNativeModule: expoModules.find,
    requireNativeViewManager: expoModules.findView,
    requireNativeView: expoModules.findView,
  };
});
// Animations run on a second JavaScript engine, for which the packages have their own stand-ins.
jest.doMock('react-native-webview', () => ({ WebView }));
installPackages(disk);
jest.doMock('react-native-worklets', () => jest.requireActual('react-native-worklets/src/mock'));
jest.doMock('react-native-reanimated', () => ({
  ...jest.requireActual('react-native-reanimated/mock'),
  // Nothing moves here, so there are no frames to report.
  useFrameCallback: () => ({ setActive: () => undefined, isActive: false, callbackId: 0 }),
}));
jest.unmock('expo-file-system/legacy');

// A phone has React Native's own globals, not those of Node and browsers.
const foreign = [
  ...[
    'XMLHttpRequest',
    'FormData',
    'fetch',
    'Headers',
    'Request',
    'Response',
    'WebSocket',
    'Blob',
    'File',
    'FileReader',
  ],
  ...[
    'AbortController',
    'AbortSignal',
    'crypto',
    'BroadcastChannel',
    'document',
    'location',
    'localStorage',
    'indexedDB',
  ],
  'Buffer',
];
for (const name of foreign) Reflect.deleteProperty(globalThis, name);
phone.boot();
