import { logError } from '#/core/log';
import { Toast } from '#/widgets/overlay/Toast';

/** Tells support what a device, or the client in its place, says of a failure. */
export const tryDevice = async (work: () => Promise<unknown>): Promise<void> => {
  try {
    await work();
  } catch (error) {
    logError('trying a device', error);
    Toast.info(`error:${error instanceof Error ? error.message : String(error)}`, 3);
  }
};
