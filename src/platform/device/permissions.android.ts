import { AppState, type Permission, PermissionsAndroid, Platform } from 'react-native';
import { t } from '#/core/i18n';
import type { PermissionKind, Question } from './permissions';

export type { PermissionKind } from './permissions';

const { PERMISSIONS, RESULTS } = PermissionsAndroid;
const version = Number(Platform.Version);

/** One of them is enough; where there is none, the system wants no permission. */
const names: Record<PermissionKind, Permission[]> = {
  camera: [PERMISSIONS.CAMERA],
  microphone: [PERMISSIONS.RECORD_AUDIO],
  // From Android 12 on the user may give the place only roughly, and must be offered both.
  location: [PERMISSIONS.ACCESS_FINE_LOCATION, PERMISSIONS.ACCESS_COARSE_LOCATION],
  // Since Android 13 this is always refused, and the pickers need nothing.
  storage: version < 33 ? [PERMISSIONS.READ_EXTERNAL_STORAGE] : [],
  // Since Android 14 the user may show some photos only.
  photos:
    version < 33
      ? [PERMISSIONS.READ_EXTERNAL_STORAGE]
      : [PERMISSIONS.READ_MEDIA_IMAGES, PERMISSIONS.READ_MEDIA_VISUAL_USER_SELECTED],
  album: version < 30 ? [PERMISSIONS.WRITE_EXTERNAL_STORAGE] : [],
  // Before Android 12 whoever looked for devices could tell the place by them. Since then the user allows both in one go.
  bluetooth:
    version < 31 ? [PERMISSIONS.ACCESS_FINE_LOCATION] : [PERMISSIONS.BLUETOOTH_SCAN, PERMISSIONS.BLUETOOTH_CONNECT],
};

const A_MOMENT = 1000;

/** The question has been answered, or has gone with its window: then the client is in sight again without an answer. */
const isOver = (answer: Promise<unknown>) =>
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
 * Everybody who asks the user for a permission waits here for those before him. Android answers only the one who has
 * asked last; the others wait for ever, and with them all who ask later by the same package.
 */
export const askInTurn = <Answer>(ask: () => Promise<Answer>): Promise<Answer> => {
  const answer = last.then(ask);
  last = last.then(() => isOver(answer));
  return answer;
};

const isAllowed = async (kind: PermissionKind) =>
  names[kind].length === 0 ||
  (await Promise.all(names[kind].map((name) => PermissionsAndroid.check(name)))).includes(true);

/** Asks for several at once, as after the login. True when none was refused. */
export const requestAll = (kinds: readonly PermissionKind[]): Promise<boolean> =>
  askInTurn(async () => {
    const known = await Promise.all(kinds.map(isAllowed));
    const open = kinds.filter((_kind, index) => !known[index]).map((kind) => names[kind]);
    if (open.length === 0) return true;
    const answers = await PermissionsAndroid.requestMultiple(open.flat());
    return open.every((choice) => choice.some((name) => answers[name] === RESULTS.GRANTED));
  });

/** Asks the user, with a reason for those who have refused before. */
export const request = (kind: PermissionKind, { title, message }: Question = {}): Promise<boolean> => {
  const [name, ...others] = names[kind];
  if (!name || !title || !message || others.length > 0) return requestAll([kind]);
  const reason = { title, message, buttonNegative: t('取消'), buttonPositive: t('同意') };
  return askInTurn(async () => (await PermissionsAndroid.request(name, reason)) === RESULTS.GRANTED);
};
