import { publish } from '#/platform/events';

/** Writes a line to the log, and also shows it to the user if `show` is set. */
export const toastLog = (tag = '', message = '', show = false): void => {
  console.log(tag, message);
  if (show) publish('AppEventUpdate', `${tag} ${message}`.trim());
};
