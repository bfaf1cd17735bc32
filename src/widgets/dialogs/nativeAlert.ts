import { Alert } from 'react-native';
import { platformName } from '#/platform/client';
import type { DialogAction } from './actions';

/** A head-mounted device sets this flag; its voice control reaches only the system's own dialogs. */
const isHardwareShell = () => platformName === 'android' && !!(globalThis as { qrnHardware?: boolean }).qrnHardware;

/** Shows the system's alert where the device needs it. `cancel` is the button that answers a back press. */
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
