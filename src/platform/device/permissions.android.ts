import { type Permission, PermissionsAndroid, Platform } from 'react-native';
import { t } from '#/core/i18n';
import type { PermissionKind } from './permissions';

export type { PermissionKind } from './permissions';

const { PERMISSIONS, RESULTS } = PermissionsAndroid;

/** One of them is enough: from Android 12 on the user may give the place only roughly, and must be offered both. */
const names: Record<PermissionKind, Permission[]> = {
  camera: [PERMISSIONS.CAMERA],
  microphone: [PERMISSIONS.RECORD_AUDIO],
  location: [PERMISSIONS.ACCESS_FINE_LOCATION, PERMISSIONS.ACCESS_COARSE_LOCATION],
  storage: [PERMISSIONS.READ_EXTERNAL_STORAGE],
  notifications: [PERMISSIONS.POST_NOTIFICATIONS],
  // Before Android 12 whoever looked for devices could tell the place by them. Since then the user allows both in one go.
  bluetooth:
    Number(Platform.Version) >= 31
      ? [PERMISSIONS.BLUETOOTH_SCAN, PERMISSIONS.BLUETOOTH_CONNECT]
      : [PERMISSIONS.ACCESS_FINE_LOCATION],
};

/** Android 13 has asked for notifications since; it always refuses the storage, for which the pickers need nothing. */
const needsNone = (kind: PermissionKind) => kind === (Number(Platform.Version) >= 33 ? 'storage' : 'notifications');

/** Asks for several at once, as after the login. True when none was refused. */
export const requestAll = async (kinds: readonly PermissionKind[]): Promise<boolean> => {
  const needed = kinds.filter((kind) => !needsNone(kind)).map((kind) => names[kind]);
  if (needed.length === 0) return true;
  const answers = await PermissionsAndroid.requestMultiple(needed.flat());
  return needed.every((choice) => choice.some((name) => answers[name] === RESULTS.GRANTED));
};

/** Asks the user, with a reason for those who have refused before. */
export const request = async (kind: PermissionKind, reason: { title: string; message: string }): Promise<boolean> => {
  const [name, ...others] = names[kind];
  if (needsNone(kind) || !name || others.length > 0) return requestAll([kind]);
  const answer = await PermissionsAndroid.request(name, {
    ...reason,
    buttonNegative: t('取消'),
    buttonPositive: t('同意'),
  });
  return answer === RESULTS.GRANTED;
};
