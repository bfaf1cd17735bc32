import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { isProjectOffline } from '#/transport/network/connection';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { countUnsentForms } from './localData';

/** What the user has not sent yet, in words; a queue that cannot be read may hold something. */
const unsentNote = async (): Promise<string | null> => {
  try {
    const count = await countUnsentForms();
    return count ? t('您有{{count}}条离线单据未同步，将保留在本机，请尽快同步。', { count }) : null;
  } catch (error) {
    logError('countUnsentForms', error);
    return t('离线单据无法读取，将保留在本机。');
  }
};

/**
 * Asks before anything that the device keeps is removed, which is refused while a project is offline: its user works with
 * it. What is not sent yet matters more than the `note`.
 */
export const askToClear = async (
  question: string,
  answer: string,
  onConfirm: () => void,
  note: string | null = null,
): Promise<void> => {
  if (isProjectOffline()) Toast.info(t('离线模式不支持清理'));
  else
    ActionModal.alertConfirm(question, (await unsentNote()) ?? note, undefined, { text: answer, onPress: onConfirm });
};
