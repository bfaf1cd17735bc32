import type { PageParams } from '#/core/session';
import type { OpenableMessage } from '#/rights/messages/message';
import { clientAndServer } from '#/transport/testing/localServer';
import type { CommentDraft } from './CommentDraft';
import type { CommentTarget } from './target';

const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/services/markups') as typeof import('#/services/markups')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
  ...(require('./openMarkupMessage') as typeof import('./openMarkupMessage')),
  ...(require('./target') as typeof import('./target')),
});

const { server, client } = clientAndServer(load);
/** The notices and pages that were shown. */
let seen: unknown[];
let opened: PageParams;

const navigation = {
  getState: () => undefined,
  dispatch: ({ payload }: { payload?: { name?: string; params?: PageParams } }) => {
    opened = payload?.params ?? {};
    seen.push(payload?.name);
  },
};

beforeAll(() => {
  client.storage.screens = { DocMarkupDetailPage: () => null, DocMarkupEditCommentPage: () => null };
  jest.spyOn(client.Toast, 'info').mockImplementation((text) => seen.push(text));
});

beforeEach(async () => {
  await server.reset();
  client.storage.resetStorageData();
  await client.openSession('zhanggong', await server.login('zhanggong'));
  await client.changeTenantAndProject('101', '2001', true);
  seen = [];
});

const drawing = {
  source: 'Demo_Drawing',
  viewerType: 'drawn',
  containerId: '602',
  sourceId: '6021',
  projectId: '2001',
};
const model = { ...drawing, source: 'Demo_Model', viewerType: 'integrating.model', containerId: '501', sourceId: '11' };

const message = (targetId: string, params: object = drawing, targetType = 'markupComment'): OpenableMessage => ({
  targetId,
  targetType,
  link: JSON.stringify({ params }),
});

const detail = 'DocMarkupDetailPage';
const reply = 'DocMarkupEditCommentPage';
const closed = '该批注已经关闭，不能回复';

test.each<[what: string, message: OpenableMessage, opens: unknown, answers: unknown]>([
  ['a comment on a drawing', message('8101'), detail, reply],
  ['a markup on a drawing', message('8001', drawing, 'markup'), detail, reply],
  ['a markup on an integrated model', message('8011', model, 'markup'), detail, reply],
  ['a closed markup', message('8003', drawing, 'markup'), detail, closed],
  ['a comment that is gone', message('1'), '该评论已被删除', '该评论已被删除'],
  ['a markup that is gone', message('1', drawing, 'markup'), '该评论已被删除', '该评论已被删除'],
  ['a markup of nowhere', message('8001', {}, 'markup'), '暂时不支持消息类型！', '暂时不支持消息类型！'],
  ['a building without an integrated model', message('8011', { ...model, sourceId: 13 }, 'markup'), '打开失败', reply],
  ['a link that cannot be read', { ...message('8101'), link: '{' }, '打开失败', '打开失败'],
])('%s can be opened and answered, or the user is told why not', async (_what, about, opens, answers) => {
  await client.openMarkupMessageDetail(navigation, about);
  await client.openMarkupMessageReply(navigation, about);
  expect(seen).toEqual([opens, answers]);
});

test('a comment is sent to the project of its markup, even if another project is open', async () => {
  await client.changeTenantAndProject('101', '2002', true);
  await client.openMarkupMessageReply(navigation, message('8001', drawing, 'markup'));
  const { target, draft } = opened as unknown as { target: CommentTarget; draft: CommentDraft };
  draft.write('已收到');
  const sending = client.sendComment(target, draft);
  draft.write('已收到，明天复测');
  await sending;
  // The text that was written during the request is still unsent.
  expect(draft.text).toBe('已收到，明天复测');
  const sent = (await server.requests()).find(({ method, path }) => method === 'POST' && path.endsWith('/comments'));
  expect(JSON.parse(sent?.body ?? '{}')).toMatchObject({ deptId: '2001', receiverIds: ['31'] });
});

test('a comment written after one whose reply was lost does not replace it', async () => {
  await client.openMarkupMessageReply(navigation, message('8001', drawing, 'markup'));
  const { target, draft } = opened as unknown as { target: CommentTarget; draft: CommentDraft };
  draft.write('请先停工');
  await server.loseReply('/kelvo/doc/containers/602/files/6021/markups/8001/comments');
  await expect(client.sendComment(target, draft)).rejects.toThrow();
  draft.write('明天复测');
  await client.sendComment(target, draft);
  const { content } = await client.getModelMarkupComments(target.place, '8001', 0, 2);
  expect(content.map((comment) => comment.content)).toEqual(['明天复测', '请先停工']);
});

test('a reply is added once and reaches the author of the comment', async () => {
  await client.openMarkupMessageReply(navigation, message('8101'));
  const { target, draft } = opened as unknown as { target: CommentTarget; draft: CommentDraft };
  draft.write('已收到');
  await client.sendComment(target, draft);
  const ligong = await server.as('ligong');
  const inbox = (await ligong('/message/messages?messageType=MARK_UP')).json<{ content: OpenableMessage[] }>().content;
  expect(inbox).toEqual([expect.objectContaining({ content: '已收到', creatorName: '张工' })]);
  // Messages that the server creates can be opened too.
  await client.openMarkupMessageDetail(navigation, { ...inbox[0] });
  expect(seen.at(-1)).toBe(detail);
  expect(opened).toMatchObject({ type: 'drawing', fileId: '6021', markup: { markupId: '8001', commentCount: 2 } });
});
