import * as transfers from '#/offline/transfers';

/** Shows a short notice at the top of every page, and writes it to the log. */
export const toastLog = (title = '', message = ''): void => transfers.toastLog(title, message, true);
