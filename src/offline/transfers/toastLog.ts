import { publish } from '#/platform/events';

/** A line for the log, which the user reads too when `show` is set. */
export const toastLog = (tag = '', message = '', show = false): void => {
  console.log(tag, message);
  if (show) publish('AppEventUpdate', `${tag} ${message}`.trim());
};
