import type { Context } from '../context';
import { messages } from '../data/messages';
import { need, toPage } from '../recordLists';
import { get, put } from '../router';

const own = (context: Context) => context.state.of(messages).filter((one) => one.receiverId === context.member.id);

/** The user's messages that match the query. An empty or missing value matches all. */
function wanted(context: Context) {
  const matches = (name: string, value: string) => !context.query(name) || context.query(name) === value;
  return own(context).filter(
    (one) =>
      matches('deptId', one.deptId) &&
      matches('messageType', one.messageType) &&
      matches('isRead', String(one.beRead)) &&
      one.content.includes(context.query('keywords')),
  );
}

function summary(context: Context) {
  const counts = new Map<string, number>();
  for (const { messageType } of wanted(context)) counts.set(messageType, (counts.get(messageType) ?? 0) + 1);
  return [...counts].map(([messageType, count]) => ({ messageType, count }));
}

/** Marks all messages of a type as read, or those with the given ids. */
function readAll(context: Context) {
  const ids = context.request.query.getAll('ids').flatMap((one) => one.split(','));
  const whole = context.request.query.has('messageType');
  for (const message of whole ? wanted(context) : own(context)) {
    if (whole || ids.includes(String(message.id))) message.beRead = true;
  }
}

const newestFirst = (context: Context) =>
  toPage(
    context,
    wanted(context).sort((a, b) => b.sendTime - a.sendTime),
    10,
  );

export const routes = [
  get('/message/messages', newestFirst),
  get('/message/messages/summary', summary),
  put('/message/messages/allRead', readAll),
  put('/message/messages/:id/read', (context) => {
    need(own(context), context.param('id')).beRead = true;
  }),
];
