/*
 * Runs the markup service against a local server and checks what the user gets when a reply is
 * incomplete or the device is offline. One client logs in and picks tenant 101 and project 2001
 * before the first test. The tests share this client, so a test that goes offline has to switch it
 * back at its end.
 */
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * If two modules export the same name, the later spread wins, so the order of these lines matters.
 */
const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('../session/login') as typeof import('../session/login')),
  ...(require('../tenant') as typeof import('../tenant')),
  ...(require('./index') as typeof import('./index')),
  ...(require('./MarkupOfflineStore') as typeof import('./MarkupOfflineStore')),
});

const { server, client } = clientAndServer(load);

beforeAll(async () => {
  await client.openSession('zhanggong', await server.login('zhanggong'));
  await client.changeTenantAndProject('101', '2001', true);
});

const drawing = { containerId: '602', sourceId: '6021' };

test('a comment or reply counts as failed if the server returns no id', async () => {
  const comment = { content: '已处理', receiverIds: [] };
  // With status 200 the request itself succeeds, so the rejection can come from the empty body
  // alone.
  await server.fail('/kelvo/doc/containers/602/files/6021/markups/8001/comments', { status: 200, body: {} });
  await expect(client.addModelMarkupComment(drawing, '8001', comment, 'lost')).rejects.toThrow('提交失败');
  await server.fail('/kelvo/markups/comments/8101/reply', { status: 200, body: {} });
  await expect(client.addMarkupCommentReply('8101', comment, 'lost')).rejects.toThrow('提交失败');
});

test('a reply without a list of comments is a failure, and leaves the thread on the device', async () => {
  const { storage, getModelMarkupComments } = client;
  // This first load leaves a copy on the device, which the offline read at the end of the test
  // needs.
  await getModelMarkupComments(drawing, '8001');
  await server.fail('/kelvo/doc/containers/602/files/6021/markups/8001/comments', { status: 200, body: {} });
  await expect(getModelMarkupComments(drawing, '8001')).rejects.toThrow('服务器返回的数据无法读取');
  // False means offline and true means online.
  storage.setOfflineState(false);
  expect((await getModelMarkupComments(drawing, '8001')).content).toHaveLength(1);
  storage.setOfflineState(true);
});

test('markups are requested for the project of the file, whichever project is the current one', async () => {
  // The file names project 2002, while the current project is 2001, so the two cannot be confused
  // in the query.
  await client.getModelMarkups({ ...drawing, projectId: '2002' }, 'all');
  const { query } = (await server.requests()).at(-1) ?? {};
  expect(query).toMatchObject({ deptId: '2002' });
});

test('the last loaded markups can be read offline and contain later changes of the user', async () => {
  const { storage, getModelMarkups, getModelMarkupComments } = client;
  await getModelMarkups(drawing, 'all');
  await getModelMarkups(drawing, 'my');
  await getModelMarkupComments(drawing, '8002', 0, 15);
  await getModelMarkupComments(drawing, '8002', 1, 15);
  const comment = { content: '已处理', receiverIds: [] };
  await client.addModelMarkupComment(drawing, '8001', comment, 'key');
  await client.closeModelMarkup(drawing, '8002');

  storage.setOfflineState(false);
  const seen = (await getModelMarkups(drawing, 'all')).map(({ markupId, closed, commentCount }) => [
    markupId,
    closed,
    commentCount,
  ]);
  expect(seen).toEqual([
    ['8001', false, 2],
    ['8002', true, 32],
    ['8003', true, 0],
  ]);
  // The pages were loaded with size 15, but are read with size 20. The 30 comments on the device
  // are cut anew: page 1 starts at the 21st and holds the last 10.
  const second = await getModelMarkupComments(drawing, '8002', 1, 20);
  expect([second.content.length, second.last, second.totalElements]).toEqual([10, true, 30]);
  // This list was never loaded, so it is unknown whether it is empty.
  await expect(getModelMarkups(drawing, '@me')).rejects.toThrow('暂无网络，请稍后重试');
  await expect(client.addModelMarkupComment(drawing, '8001', comment, 'other')).rejects.toThrow('当前处于离线模式');

  storage.setOfflineState(true);
  await client.deleteModelMarkup(drawing, '8002');
  storage.setOfflineState(false);
  // This list was loaded before, so its copy may be empty after the deletion, whereas a list that
  // was never loaded is an error.
  expect(await getModelMarkups(drawing, 'my')).toEqual([]);
  storage.setOfflineState(true);
});
