import { t } from '#/core/i18n';
import { ActionModal } from '#/widgets/dialogs/ActionModal';

/** Asks before photos or videos that were just taken are discarded, so that an accidental tap loses nothing. */
export const askToDiscard = (discard: () => void): void =>
  ActionModal.alertConfirm(t('返回后，已拍摄的内容不会保留，确定返回吗？'), undefined, undefined, { onPress: discard });
