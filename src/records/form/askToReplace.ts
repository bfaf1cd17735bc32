import { t } from '#/core/i18n';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';

/** Another user has changed the same record. Shows that change and asks whether to overwrite it. */
export const askToReplace = (question: string, theirs?: string): Promise<boolean> => {
  // The toast's mask would cover the question.
  Toast.hide();
  return new Promise((answer) =>
    ActionModal.alertConfirmNormal(
      question,
      theirs,
      { text: t('取消'), onPress: () => answer(false) },
      { text: t('覆盖'), onPress: () => answer(true) },
    ),
  );
};
