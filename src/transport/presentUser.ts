import { storage } from '#/core/session';
import { LoginChanged } from './RequestError';

/** The current user, for work whose late end must not change anything for the next user of the device. */
export const presentUser = () => {
  const user = storage.getUserId();
  const isPresent = () => storage.getUserId() === user;
  return {
    isPresent,
    /** Ends the work in silence if its user has logged out, or another one has logged in. */
    check: (): void => {
      if (isPresent()) return;
      void storage.endLateWork();
      throw new LoginChanged();
    },
  };
};
