import { t } from '#/core/i18n';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';

/** Two may have worked on the same record: whoever saves last decides whose words stay, and sees the others' first. */
export const askToReplace = (question: string, theirs?: string): Promise<boolean> => {
  // Its mask would lie over the question.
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
