/*
 * Builds the table through which Expo's packages find their native side, with answers that are
 * fixed or computed from the disk, pictures, permission questions and callbacks passed in. A
 * lookup by name tries this table first, then the modules registered on the global `expo` object,
 * and at last a placeholder or null. The stored secrets live as long as one call's result.
 * Permission requests share one helper that behaves differently per platform, and the camera view
 * and the image picker both hand out addresses of picture files.
 */
import { Component, createElement } from 'react';
import type { Disk } from './disk';
import type { Pictures } from './pictures';
import type { Questions } from './questions';
import { ExpoSQLite } from './sqlite';

/**
 * Callers clean up through `remove`, so each subscription must return an object that has it. The
 * callback itself is dropped, so no event arrives through these modules.
 */
const listener = () => ({ remove: () => undefined });
const granted = { granted: true, status: 'granted', canAskAgain: true, expires: 'never' };

interface Options {
  platform: 'android' | 'ios';
  disk: Disk;
  pictures: Pictures;
  /** The photos that the user selects next in the system's album. Empty if the user cancels. */
  chosen: () => string[];
  /** The photos in the album. */
  album: () => string[];
  /** The QR code in front of the camera. */
  code: () => string | undefined;
  notifications: Record<string, object>;
  questions: Questions;
}

interface CameraProps {
  take: (ratio?: string) => object;
  ratio?: string;
  code: Options['code'];
  onCameraReady?: () => void;
  onBarcodeScanned?: (event: { nativeEvent: object }) => void;
}

class Camera extends Component<CameraProps> {
  componentDidMount() {
    // Waits until mounting is over, so the handlers do not run inside React's commit. The props
    // are read at that later moment.
    setImmediate(() => {
      const { onCameraReady, onBarcodeScanned, code } = this.props;
      onCameraReady?.();
      // The code is read once per mount. If it is undefined or empty, no scan is reported; a new
      // code needs a newly mounted camera.
      const data = code();
      if (data) onBarcodeScanned?.({ nativeEvent: { data, type: 'qr' } });
    });
  }
  /**
   * An arrow function in a field keeps `this` when the method is passed on without its instance.
   * The ratio given to the view decides the size of the photo in `take`.
   */
  takePicture = async () => this.props.take(this.props.ratio);
  resumePreview = async () => undefined;
  pausePreview = async () => undefined;
  render() {
    return createElement('ExpoCamera', this.props);
  }
}

/** The native modules of Expo's packages that the client needs here. */
export const makeModules = ({ platform, disk, pictures, chosen, album, code, notifications, questions }: Options) => {
  // Belongs to this call of `makeModules`, so another call starts with an empty store.
  const secrets = new Map<string, string>();

  /** iOS ends a client that asks for a permission if its project gives no reason for it. */
  const ask =
    (reason: string, ...names: string[]) =>
    async () => {
      // The short names get Android's prefix here: 'CAMERA' becomes 'android.permission.CAMERA'.
      // `granted` is true only if all the names were allowed.
      if (platform === 'android')
        return { ...granted, granted: await questions.ask(names.map((name) => `android.permission.${name}`)) };
      // The variable is a comma-separated list that is read at each request. 'Camera' needs the
      // exact entry NSCameraUsageDescription, without spaces around it. If the variable is not
      // set, every request on iOS throws.
      if (!process.env.IOS_REASONS?.split(',').includes(`NS${reason}UsageDescription`))
        throw new Error(`iOS ends the client: its project gives no NS${reason}UsageDescription.`);
      return granted;
    };

  // Serves the album, the system's camera and the pending result alike. `sizeOf` throws for an
  // address that holds no picture, which rejects the whole selection.
  const pick = async () => {
    const assets = chosen().map((uri) => ({
      uri,
      ...pictures.sizeOf(uri),
      fileName: 'IMG_1.jpg',
      type: 'image',
      mimeType: 'image/jpeg',
    }));
    // A selection without photos is reported as cancelled, with null and not an empty list.
    return assets.length > 0 ? { canceled: false, assets } : { canceled: true, assets: null };
  };

  // The notification modules are spread first, so an entry of the same name further down would
  // replace them.
  const modules: Record<string, object> = {
    ...notifications,
    ExpoSQLite,
    ExponentFileSystem: disk.native,
    ExpoSecureStore: {
      // A missing key gives null, not undefined.
      getValueWithKeyAsync: async (key: string) => secrets.get(key) ?? null,
      // The value comes before the key here, the reverse of `Map.set`. `void` keeps the map itself
      // from being returned.
      setValueWithKeyAsync: async (value: string, key: string) => void secrets.set(key, value),
      deleteValueWithKeyAsync: async (key: string) => void secrets.delete(key),
    },
    ExpoCrypto: {
      // Fills the caller's array in place and returns that same array.
      getRandomValues: (bytes: Uint8Array) => require('node:crypto').randomFillSync(bytes),
      getRandomBytes: (length: number) => new Uint8Array(require('node:crypto').randomBytes(length)),
      randomUUID: () => require('node:crypto').randomUUID(),
    },
    ExpoLocation: {
      requestForegroundPermissionsAsync: ask('LocationWhenInUse', 'ACCESS_FINE_LOCATION'),
      getForegroundPermissionsAsync: async () => granted,
      getCurrentPositionAsync: async () => ({
        coords: { latitude: 31.2, longitude: 121.4, accuracy: 10 },
        timestamp: 0,
      }),
    },
    ExpoScreenOrientation: {
      // Phones without a home button refuse the upside-down orientation.
      lockAsync: async (lock: number) => {
        if (platform === 'ios' && lock === 1) throw new Error('This device does not support this orientation.');
      },
      addListener: listener,
    },
    ExpoApplication: {
      applicationId: 'com.example.site',
      applicationName: '澜序云',
      nativeApplicationVersion: '5.1.2',
      nativeBuildVersion: '1',
    },
    ExpoDevice: { brand: 'Phone', modelName: 'One', osVersion: '16' },
    ExpoLocalization: {
      getLocales: () => [{ languageTag: 'zh-Hans-CN', languageCode: 'zh', regionCode: 'CN' }],
      getCalendars: () => [],
    },
    ExpoKeepAwake: { activate: async () => undefined, deactivate: async () => undefined, addListenerForTag: listener },
    ExpoScreenCapture: { addListener: listener },
    ExpoClipboard: { setStringAsync: async () => true },
    ExpoCamera: {
      requestCameraPermissionsAsync: ask('Camera', 'CAMERA'),
      requestMicrophonePermissionsAsync: ask('Microphone', 'RECORD_AUDIO'),
      addListener: listener,
    },
    ExpoImageManipulator: pictures.manipulator,
    ExponentImagePicker: {
      launchImageLibraryAsync: pick,
      launchCameraAsync: pick,
      requestCameraPermissionsAsync: ask('Camera', 'CAMERA'),
      // On Android the current selection also comes back as a pending result. On iOS there is
      // none.
      getPendingResultAsync: async () => (platform === 'android' ? pick() : null),
    },
    ExpoMediaLibraryNext: {
      requestPermissionsAsync: ask('PhotoLibraryAdd', 'READ_MEDIA_IMAGES'),
      getPermissionsAsync: async () => {
        // `granted` is true in both cases, so `accessPrivileges` alone shows the difference: on
        // Android it stays 'limited' until READ_MEDIA_IMAGES has been allowed.
        const seesAll = platform === 'ios' || questions.isAllowed('android.permission.READ_MEDIA_IMAGES');
        return { ...granted, accessPrivileges: seesAll ? 'all' : 'limited' };
      },
      Asset: class {
        static create = async () => undefined;
        /**
         * The address of a photo doubles as its id, so `getUri` can return the id unchanged.
         */
        constructor(readonly id: string) {}
        getUri = async () => this.id;
      },
      Album: Object.assign(class {}, { get: async () => null, create: async () => undefined }),
      Query: class {
        /**
         * The steps of a query return the query for chaining and ignore their arguments.
         */
        eq = () => this;
        orderBy = () => this;
        offset = () => this;
        limit = () => this;
        /**
         * Each run returns the whole album, whatever limit or offset was set before. A caller that
         * pages gets the same photos for each page.
         */
        exeForMetadata = async () => album().map((id) => ({ id, filename: 'IMG_1.HEIC', creationTime: Date.now() }));
      },
      addListener: listener,
    },
    // Other apps accept everything that they are given.
    ClientSystem: {
      openApp: async () => true,
      clearWebCookies: async () => undefined,
      screenAngle: () => 0,
      taskId: () => 1,
      setInMeeting: async () => undefined,
    },
    ExpoIntentLauncher: { startActivity: async () => ({ resultCode: -1 }) },
    ExpoSharing: { shareAsync: async () => undefined },
    ExpoDocumentPicker: { getDocumentAsync: async () => ({ canceled: true, assets: null }) },
    ExponentAccelerometer: {
      addListener: listener,
      removeAllListeners: () => undefined,
      setUpdateInterval: () => undefined,
      listenerCount: () => 0,
    },
    ExponentConstants: { manifest: {}, systemFonts: [] },
    ExpoSplashScreen: {
      hide: () => undefined,
      preventAutoHideAsync: async () => true,
      internalPreventAutoHideAsync: async () => true,
      internalMaybeHideAsync: async () => true,
    },
    ExpoAsset: { downloadAsync: async (url: string) => url },
  };

  /** Android takes photos with another aspect ratio than the preview, unless `ratio` is set. */
  const take = (ratio?: string) => {
    // The condition is read as (ratio or iOS). Any ratio, whatever its value, gives 1080 by 1920,
    // which is 9:16. Android without one gives 3024 by 4032, which is 3:4.
    const size = ratio || platform === 'ios' ? { width: 1080, height: 1920 } : { width: 3024, height: 4032 };
    return { ...size, uri: pictures.draw(size, 'Camera', 'of the site') };
  };
  // `take` and `code` come after the given props, so a caller cannot replace them.
  const views: Record<string, unknown> = {
    ExpoCamera: (props: object) => createElement(Camera, { ...props, take, code }),
  };

  /**
   * Packages look for their native module when they are loaded. A module that a path uses needs its own stand-in above.
   */
  const unused = new Proxy(
    { addListener: listener },
    {
      // `in` also finds inherited names such as `toString`. A capitalised name gets a new class at
      // each access, so two reads do not give the same class.
      get: (known, name) => {
        if (name in known) return Reflect.get(known, name);
        // Packages extend these classes.
        if (typeof name === 'string' && /^[A-Z]/.test(name)) return class {};
        // Other names must look absent. If `then` returned a function, for example, awaiting this
        // object would treat it as a promise.
        return undefined;
      },
    },
  );

  // The table above wins over a module of the same name on the global object.
  const installed = (name: string) => modules[name] ?? (globalThis as any).expo.modules?.[name];
  return {
    // A required module is always answered, if need be with the placeholder, so a package can load
    // even if its module is not listed.
    find: (name: string) => {
      if (name === 'ExpoGo') throw new Error('The client is no guest in another application.');
      return installed(name) ?? unused;
    },
    // Here absence must stay visible: null tells a package that the optional module does not
    // exist, so the placeholder is not used.
    findOptional: (name: string) => installed(name) ?? null,
    // An unlisted view renders as a plain host element of the same name with its props.
    findView: (name: string) => views[name] ?? ((props: object) => createElement(name, props)),
  };
};
