import { logError } from '#/core/log';
import { openUrl } from '#/platform/shell';
import { Toast } from '#/widgets/overlay/Toast';

/** Calls a number. Devices that can't make calls show the number instead. */
export const callNumber = async (phone: string): Promise<void> => {
  try {
    await openUrl(`tel:${phone}`);
  } catch (error) {
    logError('calling a number', error);
    Toast.info(phone);
  }
};
