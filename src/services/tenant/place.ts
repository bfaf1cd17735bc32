import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { UserError } from '#/core/UserError';

/** Where the user stands now, for work that takes a while. */
export interface Place {
  projectId: string;
  /** Fails once the user, his tenant or his project is another: the work would end in the wrong one. */
  check(): void;
}

export const presentPlace = (): Place => {
  const now = () => [storage.getUserId(), storage.loadLastTenant(), storage.loadProject()].join();
  const begun = now();
  return {
    projectId: storage.loadProject(),
    check: () => {
      if (now() !== begun) throw new UserError(t('项目已切换，请回到原项目后重新提交'));
    },
  };
};
