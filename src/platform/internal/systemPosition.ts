import Geolocation from '@react-native-community/geolocation';
import type { Located } from './position';

const LIMITS = { timeout: 20_000, maximumAge: 60_000 };

/** The client has already asked for the permission. */
const service = () => {
  Geolocation.setRNConfiguration({ skipPermissionRequests: true, locationProvider: 'android' });
  return Geolocation;
};

/** Position of an Android phone without Google's services. Asks the network first, because GPS fails indoors. */
export const systemPosition = (): Promise<Located> => {
  const ask = (enableHighAccuracy: boolean) =>
    new Promise<Located>((resolve, reject) =>
      service().getCurrentPosition(resolve, (error) => reject(new Error(error.message, { cause: error })), {
        ...LIMITS,
        enableHighAccuracy,
      }),
    );
  return ask(false).catch(() => ask(true));
};

export const watchSystemPosition = (listener: (position: Located) => void, fail: (reason: string) => void) => {
  const options = { enableHighAccuracy: true, distanceFilter: 0 };
  const id = service().watchPosition(listener, (error) => fail(error.message), options);
  return { remove: () => Geolocation.clearWatch(id) };
};
