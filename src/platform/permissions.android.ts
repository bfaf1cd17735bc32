import { type Permission, PermissionsAndroid, Platform } from 'react-native';
import type { PermissionKind } from './permissions';

export type { PermissionKind } from './permissions';

const { PERMISSIONS, RESULTS } = PermissionsAndroid;

const names: Record<PermissionKind, Permission> = {
  camera: PERMISSIONS.CAMERA,
  microphone: PERMISSIONS.RECORD_AUDIO,
  location: PERMISSIONS.ACCESS_FINE_LOCATION,
  storage: PERMISSIONS.READ_EXTERNAL_STORAGE,
  sms: PERMISSIONS.RECEIVE_SMS,
  phone: PERMISSIONS.READ_PHONE_STATE,
};

/** From Android 13 on the storage permission is always refused, and the system's pickers need none. */
const needsNone = (kind: PermissionKind) => kind === 'storage' && Number(Platform.Version) >= 33;

/** Asks the user, with a reason. */
export const request = async (kind: PermissionKind, reason: { title: string; message: string }): Promise<boolean> => {
  if (needsNone(kind)) return true;
  const answer = await PermissionsAndroid.request(names[kind], {
    ...reason,
    buttonNegative: '取消',
    buttonPositive: '同意',
  });
  return answer === RESULTS.GRANTED;
};

/** Asks for several at once, as after the login. True when none was refused. */
export const requestAll = async (kinds: readonly PermissionKind[]): Promise<boolean> => {
  const needed = kinds.filter((kind) => !needsNone(kind)).map((kind) => names[kind]);
  if (needed.length === 0) return true;
  const answers = await PermissionsAndroid.requestMultiple(needed);
  return needed.every((name) => answers[name] === RESULTS.GRANTED);
};
