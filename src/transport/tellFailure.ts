import { storage } from '#/core/session';
import { UserError } from '#/core/UserError';
import { Toast } from '#/widgets/overlay/Toast';
import { RequestError, serverMessage } from './request';

/** Says what did not work. Once the login has ended its page gives the true reason, and nothing may cover that. */
export const tellFailure = (text: string): void => {
  if (storage.isLogin()) Toast.info(text, 2);
};

/** No connection and no answer in time have words of their own, as have most refusals. */
export const reasonOf = (error: unknown, text: string): string => {
  const hasOwnWords = error instanceof UserError || (error instanceof RequestError && !error.response && !error.body);
  return hasOwnWords ? error.message : serverMessage(error, text);
};

/** Says why the server refused, in its own words where it gives any. */
export const toastServerMessage = (error: unknown, text: string): void => tellFailure(serverMessage(error, text));
