import { storage } from '#/core/session';
import { Toast } from '#/widgets/Toast';
import { serverMessage } from './request';

/** Says what did not work. Once the login has ended its page gives the true reason, and nothing may cover that. */
export const tellFailure = (text: string, seconds = 2): void => {
  if (storage.isLogin()) Toast.info(text, seconds);
};

/** Says why the server refused, in its own words where it gives any. */
export const toastServerMessage = (error: unknown, text: string): void => tellFailure(serverMessage(error, text));
