import { t } from '#/core/i18n';
import { unsentNote } from '#/offline/waitingForms/countUnsentForms';
import { isOfflineModal } from '#/transport/network/connection';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';

/**
 * Asks before data is removed from the device. This is refused while a project is offline, because its data is in use.
 * A warning about unsent forms replaces the `note`.
 */
export const askToClear = async (
  question: string,
  answer: string,
  onConfirm: () => void,
  note: string | null = null,
): Promise<void> => {
  if (isOfflineModal()) Toast.info(t('离线模式不支持清理'));
  else
    ActionModal.alertConfirm(question, (await unsentNote()) ?? note, undefined, { text: answer, onPress: onConfirm });
};
