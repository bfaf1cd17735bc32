export const MESSAGE_TYPE_NOTIFICATION = 'NOTIFICATION';
export const MESSAGE_TYPE_MARK_UP = 'MARK_UP';
export const MESSAGE_TYPE_TASK = 'TASK';
/** A push message that logs the user in through a URL. */
export const MESSAGE_TYPE_OPENURL = 'OPENURL';

/** Filter of a message list. Except for "all", the number is the requested value of the read flag. */
export const MESSAGE_STATUS_ALL = -1;
export const MESSAGE_STATUS_UNREAD = 0;
