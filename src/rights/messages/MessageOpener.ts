/*
 * Sends a message to the opener for its type and treats an omitted message as a notification
 * without a project. Notifications try their own detail first and fall back to the default one,
 * tasks open within their project, and markups go through the functions in `messageSlots`.
 * `MessageOpener` bundles this with the functions for switching user or project.
 */
import { MESSAGE_TYPE_MARK_UP, MESSAGE_TYPE_NOTIFICATION, MESSAGE_TYPE_TASK } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import { Toast } from '#/widgets/overlay/Toast';
import type { OpenableMessage } from './message';
import { openNotificationDetail } from './notification';
import { openDefaultDetail, openTaskDetail } from './openAsText';
import { messageSlots } from './slots';
import { changeTenantAndProject, switchUserPage } from './switchUser';
import { visitProject } from './visitProject';

type Open = (navigation: MaybeNavigator, message: OpenableMessage) => Promise<unknown>;

const markupOpener =
  (name: 'openMarkup' | 'replyToMarkup'): Open =>
  async (navigation, message) => {
    // Read at each call, so a slot that is filled after this module has loaded still counts. While
    // it is empty, the user only sees a notice.
    const open = messageSlots[name];
    if (open) await open(navigation, message);
    else Toast.info(t('客户端版本过低，无法打开！'), 2);
  };

const openMarkupMessageDetail = markupOpener('openMarkup');
const openMarkupMessageReply = markupOpener('replyToMarkup');

const openers: Record<string, Open> = {
  [MESSAGE_TYPE_NOTIFICATION]: async (navigation, message) =>
    (await openNotificationDetail(navigation, message)) || openDefaultDetail(navigation, message),
  [MESSAGE_TYPE_MARK_UP]: openMarkupMessageDetail,
  // The page lists the tasks of one project, so open it in the message's project.
  [MESSAGE_TYPE_TASK]: (navigation, { deptId }) => visitProject(navigation, deptId, openTaskDetail),
};

/** Opens the target of a message or a link. Other kinds of messages open the message list. */
const openMessage = async (
  navigation: MaybeNavigator,
  message: OpenableMessage = { messageType: MESSAGE_TYPE_NOTIFICATION, deptId: '' },
  _tenantId?: Id,
): Promise<true> => {
  // A message without a type finds no opener and so ends in the message list.
  const open = openers[message.messageType ?? ''];
  if (open) await open(navigation, message);
  else storage.pushNext(navigation, 'MessageDataListPage');
  return true;
};

export const MessageOpener = {
  openMessage,
  openNotificationDetail,
  openMarkupMessageDetail,
  openMarkupMessageReply,
  changeTenantAndProject,
  switchUserPage,
};
