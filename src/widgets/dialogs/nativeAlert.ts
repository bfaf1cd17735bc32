import { Alert } from 'react-native';
import { platformName } from '#/platform/client';
import type { DialogAction } from './actions';

/** A head-mounted device sets this flag. Its voice control works only with the system's own dialogs. */
const isHardwareShell = () => platformName === 'android' && !!(globalThis as { qrnHardware?: boolean }).qrnHardware;

/**
 * Shows the system's dialog if the device needs it, and returns whether it did. `cancel` is the action for the back
 * key.
 */
export const showNativeAlert = (
  title: string | null | undefined,
  message: string | null | undefined,
  actions: DialogAction[],
  cancel?: DialogAction,
): boolean => {
  if (!isHardwareShell()) return false;
  Alert.alert(
    title ?? '',
    message ?? undefined,
    actions.map((action) => ({
      text: action.text,
      style: action === cancel ? 'cancel' : 'default',
      onPress: () => action.onPress?.(),
    })),
    { cancelable: false },
  );
  return true;
};
