import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { UserError } from '#/core/UserError';

/**
 * Waits until something is stored on the device. A system's message about a full disk does not help the user, so it is
 * replaced.
 */
export const storeOrExplain = async <Result>(write: Promise<Result>): Promise<Result> => {
  try {
    return await write;
  } catch (error) {
    logError('writing a form', error);
    throw new UserError(t('无法保存到设备，请清理存储空间后重试'));
  }
};
