import * as transfers from '#/offline/transfers';

/** Shows a short notice at the top of every page, and leaves it in the log. */
export const toastLog = (title = '', message = ''): void => transfers.toastLog(title, message, true);
