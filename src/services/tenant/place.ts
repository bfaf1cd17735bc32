import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { UserError } from '#/core/UserError';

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
  const isPresent = () => now() === begun;
  return {
    projectId: storage.loadProject(),
    isPresent,
    check: () => {
      if (!isPresent()) throw new UserError(t('项目已切换，请回到原项目后重新提交'));
    },
  };
};

/** The current user, for work whose late end must not change anything for the next user of the device. */
export const presentUser = () => {
  const user = storage.getUserId();
  const isPresent = () => storage.getUserId() === user;
  return {
    isPresent,
    check: (): void => {
      if (!isPresent()) throw new Error(t('用户或租户已切换'));
    },
  };
};
