import { clientAndServer } from '#/transport/testing/localServer';

const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('./index') as typeof import('./index')),
});

const { server, client } = clientAndServer(load);

beforeEach(async () => {
  await server.reset();
  client.storage.resetStorageData();
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
  client.storage.saveLastTenant('101');
  client.storage.saveProject('2001', '滨江花园一期');
  client.MessageTask.clearInstance();
});

const counts = (noticeCount: number, markupCount: number) => ({ noticeCount, markupCount });
const summary = (noticeCount: number) => ({
  status: 200,
  body: [{ messageType: 'NOTIFICATION', count: noticeCount }, { messageType: 'MARK_UP' }, { count: 9 }],
});
const path = '/message/messages/summary';

test('the unread counts are kept if a refresh fails', async () => {
  const { storage, MessageTask } = client;
  const heard: unknown[] = [];
  await server.fail(path, summary(5));
  await MessageTask.taskInstance().updateMessage((count) => heard.push(count));
  await server.fail(path);
  await MessageTask.taskInstance().updateMessage((count) => heard.push(count));
  storage.setOfflineState(false);
  await MessageTask.taskInstance().updateMessage((count) => heard.push(count));
  storage.setOfflineState(true);
  expect([...heard, storage.getMessageNumberInfo()]).toEqual(Array(4).fill(counts(5, 0)));
});

test.each<[string, () => void]>([
  ['the task was stopped', () => client.MessageTask.clearInstance()],
  ['the project has changed', () => client.storage.saveProject('2002', '滨江花园二期')],
])('counts that arrive after %s are ignored', async (_, change) => {
  const { storage, MessageTask } = client;
  const callback = jest.fn();
  await server.fail(path, summary(5));
  const refresh = MessageTask.taskInstance().updateMessage(callback);
  change();
  await refresh;
  expect(callback).not.toHaveBeenCalled();
  expect(storage.getMessageNumberInfo()).toEqual(counts(0, 0));
});

test.each([
  [
    'a notification with a text',
    { content: JSON.stringify({ messageType: '质量检查', messageContent: '请整改' }) },
    { messageTypeShow: '质量检查', contentShow: '请整改', messageSenderShow: '系统' },
  ],
  [
    'a notification in several parts',
    { content: JSON.stringify({ messageContent: '请整改', messageData: '[{"text":"请"}]' }) },
    { contentShow: [{ text: '请' }] },
  ],
  [
    'a notification with data in an unknown format',
    { content: JSON.stringify({ messageContent: '请整改', messageData: '{"title":"a"}' }) },
    { contentShow: '请整改', messageTimeShow: '' },
  ],
  ['a notification that is plain text', { content: '停电通知' }, { messageTypeShow: '', contentShow: '停电通知' }],
  ['an empty message', {}, { contentShow: '这家伙什么也没有留下' }],
  [
    'a comment is shown unchanged, even if it is JSON',
    { messageType: 'MARK_UP', content: '{"messageContent":"a"}', creatorName: '李工' },
    { messageTypeShow: '', contentShow: '{"messageContent":"a"}', messageSenderShow: '李工' },
  ],
])('%s', async (_, message, shown) => {
  await server.fail('/message/messages/', { status: 200, body: { content: [{ id: 1, ...message }], last: true } });
  expect((await client.messageMessages('2001'))?.content).toMatchObject([shown]);
});
