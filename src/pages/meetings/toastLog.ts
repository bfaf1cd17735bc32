import { publish } from '#/platform/events';

/** Shows a short notice at the top of every page, and leaves it in the log. */
export const toastLog = (title = '', message = ''): void => {
  const text = `${title} ${message}`;
  console.log(text);
  publish('AppEventUpdate', text);
};
