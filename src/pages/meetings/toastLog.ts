import { toastLog as log } from '#/offline/toastLog';

/** Shows a short notice at the top of every page, and writes it to the log. */
export const toastLog = (title = '', message = ''): void => log(title, message, true);
