import { logError } from '#/core/log';
import { Toast } from '#/widgets/overlay/Toast';

/** Shows support the error message of a device, or of the client in its place. */
export const tryDevice = async (work: () => Promise<unknown>): Promise<void> => {
  try {
    await work();
  } catch (error) {
    logError('trying a device', error);
    Toast.info(`error:${error instanceof Error ? error.message : String(error)}`, 3);
  }
};
