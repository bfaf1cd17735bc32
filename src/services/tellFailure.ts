import { storage } from '#/core/session';
import { Toast } from '#/widgets/Toast';

/** Says what did not work. Once the login has ended its page gives the true reason, and nothing may cover that. */
export const tellFailure = (text: string): void => {
  if (storage.isLogin()) Toast.info(text, 2);
};
