import { t } from '#/core/i18n';
import type { PointRecord } from '#/services/fixedPoints';
import { ActionModal } from '#/widgets/ActionModal';
import { Toast } from '#/widgets/Toast';

/** Two may be at the same point: whoever saves last decides whose record stays. */
export const askToReplace = ({ description }: PointRecord): Promise<boolean> => {
  // Its mask would lie over the question.
  Toast.hide();
  return new Promise((answer) =>
    ActionModal.alertConfirmNormal(
      t('该任务的记录已被他人修改，是否覆盖？'),
      description,
      { text: t('取消'), onPress: () => answer(false) },
      { text: t('覆盖'), onPress: () => answer(true) },
    ),
  );
};
