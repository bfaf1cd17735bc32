import { AppState, type Permission, PermissionsAndroid, Platform } from 'react-native';
import { t } from '#/core/i18n';
import type { PermissionKind, Question } from './permissions';

export type { PermissionKind } from './permissions';

const { PERMISSIONS, RESULTS } = PermissionsAndroid;
const version = Number(Platform.Version);

/** Any one of the permissions is enough. An empty list means that the system requires none. */
const names: Record<PermissionKind, Permission[]> = {
  camera: [PERMISSIONS.CAMERA],
  microphone: [PERMISSIONS.RECORD_AUDIO],
  // Since Android 12 the user may allow only the approximate location, so both have to be requested.
  location: [PERMISSIONS.ACCESS_FINE_LOCATION, PERMISSIONS.ACCESS_COARSE_LOCATION],
  // Since Android 13 this permission is always refused, and the pickers work without it.
  storage: version < 33 ? [PERMISSIONS.READ_EXTERNAL_STORAGE] : [],
  // Since Android 14 the user may give access to selected photos only.
  photos:
    version < 33
      ? [PERMISSIONS.READ_EXTERNAL_STORAGE]
      : [PERMISSIONS.READ_MEDIA_IMAGES, PERMISSIONS.READ_MEDIA_VISUAL_USER_SELECTED],
  album: version < 30 ? [PERMISSIONS.WRITE_EXTERNAL_STORAGE] : [],
  // Before Android 12, a Bluetooth scan needs the location permission. Since then one dialog asks for both permissions.
  bluetooth:
    version < 31 ? [PERMISSIONS.ACCESS_FINE_LOCATION] : [PERMISSIONS.BLUETOOTH_SCAN, PERMISSIONS.BLUETOOTH_CONNECT],
};

const A_MOMENT = 1000;

/** Resolves when the user has answered, or when the client is active again because the dialog was closed unanswered. */
const answeredOrClosed = (answer: Promise<unknown>) =>
  new Promise<void>((next) => {
    const sight = AppState.addEventListener('change', (state) => {
      if (state === 'active') setTimeout(end, A_MOMENT);
    });
    const end = () => {
      sight.remove();
      next();
    };
    answer.then(end, end);
  });

let last = Promise.resolve();

/**
 * Queues permission requests. Android answers only the latest of several at once: the others, and all later ones from
 * the same package, would wait forever.
 */
export const askInTurn = <Answer>(ask: () => Promise<Answer>): Promise<Answer> => {
  const answer = last.then(ask);
  last = last.then(() => answeredOrClosed(answer));
  return answer;
};

const isAllowed = async (kind: PermissionKind) =>
  names[kind].length === 0 ||
  (await Promise.all(names[kind].map((name) => PermissionsAndroid.check(name)))).includes(true);

/** Asks for several permissions at once, as after the login. Returns true if none was refused. */
export const requestAll = (kinds: readonly PermissionKind[]): Promise<boolean> =>
  askInTurn(async () => {
    const known = await Promise.all(kinds.map(isAllowed));
    const open = kinds.filter((_kind, index) => !known[index]).map((kind) => names[kind]);
    if (open.length === 0) return true;
    const answers = await PermissionsAndroid.requestMultiple(open.flat());
    return open.every((choice) => choice.some((name) => answers[name] === RESULTS.GRANTED));
  });

/** Asks the user, and shows the reason to those who refused before. */
export const request = (kind: PermissionKind, { title, message }: Question = {}): Promise<boolean> => {
  const [name, ...others] = names[kind];
  if (!name || !title || !message || others.length > 0) return requestAll([kind]);
  const reason = { title, message, buttonNegative: t('取消'), buttonPositive: t('同意') };
  return askInTurn(async () => (await PermissionsAndroid.request(name, reason)) === RESULTS.GRANTED);
};
