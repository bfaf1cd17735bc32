import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { UserError } from '#/core/UserError';
import { presentUser } from '#/transport/presentUser';

export { presentUser };

/** The current user, tenant and project, for work that takes some time. */
export interface Place {
  projectId: string;
  /** Whether user, tenant and project are still the same. */
  isPresent(): boolean;
  /** Throws if the user, tenant or project has changed, because the result would go to the wrong one. */
  check(): void;
}

export const presentPlace = (): Place => {
  const now = () => [storage.getUserId(), storage.getTenantId(), storage.loadProject()].join();
  const begun = now();
  const user = presentUser();
  const isPresent = () => now() === begun;
  return {
    projectId: storage.loadProject(),
    isPresent,
    check: () => {
      user.check();
      if (!isPresent()) throw new UserError(t('项目已切换，请回到原项目后重新提交'));
    },
  };
};
