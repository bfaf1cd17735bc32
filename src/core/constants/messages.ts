export const MESSAGE_TYPE_NOTIFICATION = 'NOTIFICATION';
export const MESSAGE_TYPE_MARK_UP = 'MARK_UP';
export const MESSAGE_TYPE_TASK = 'TASK';
/** A push message that logs the user in through an address. */
export const MESSAGE_TYPE_OPENURL = 'OPENURL';

/** Which messages a list asks for; any number but "all" stands for the wanted read flag. */
export const MESSAGE_STATUS_ALL = -1;
export const MESSAGE_STATUS_UNREAD = 0;
