/*
 * Exercises the naming dialogs against a local test server, for requests that are refused or whose
 * reply is lost. The dialog is replaced by a spy, so a test answers a question by calling the
 * `onPress` that the spy received, and a second call of the spy means that the user is asked
 * again. Both tests use the same server and client.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/platform/events') as typeof import('#/platform/events')),
  ...(require('#/offline/documentTransfers') as typeof import('#/offline/documentTransfers')),
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/widgets/dialogs/ActionInputModal') as typeof import('#/widgets/dialogs/ActionInputModal')),
  ...(require('./names') as typeof import('./names')),
}));

const turn = () => new Promise((resolve) => setTimeout(resolve, 5));

test('a name that the server refuses is asked for again, but not from the next user of the device', async () => {
  const { storage, ActionInputModal, doRename } = client;
  const questions = jest.spyOn(ActionInputModal, 'showConfirm').mockImplementation();
  // A question that never comes can't be waited for, so the loop in `enter` also stops once this
  // has been called.
  const ended = jest.spyOn(storage, 'endLateWork');
  const body = { message: '已存在同名文件' };

  /** Returns what the second question says, if there is one. */
  const enter = async (meanwhile: () => void) => {
    storage.saveLoginToken(await server.login('zhanggong'), '9001');
    storage.saveLastTenant('101');
    // The delay leaves time for `meanwhile` to run before the refusal arrives.
    await server.fail('/kelvo/doc/containers/701/files/7021/name', { status: 409, body, delay: 100 });
    questions.mockClear();
    doRename('701', { fileId: '7021', name: '施工组织设计.pdf', createTimeShow: '' });
    questions.mock.calls[0]?.[3]?.onPress?.(undefined as never, '进度计划.xlsx');
    meanwhile();
    while (questions.mock.calls.length < 2 && !ended.mock.calls.length) await turn();
    await turn();
    // Arguments 4 and 5 are the proposed name and the reason. Without a second question the result
    // is undefined.
    return questions.mock.calls[1]?.slice(4);
  };
  expect(await enter(() => undefined)).toEqual(['进度计划.xlsx', body.message]);
  expect(await enter(() => storage.saveLoginToken('other', '9002'))).toBeUndefined();
});

test('a folder whose reply is lost appears in the list, although the user is asked for its name again', async () => {
  const questions = jest.spyOn(client.ActionInputModal, 'showConfirm').mockReset().mockImplementation();
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
  await server.loseReply('/kelvo/doc/containers/701/files/folder');
  const reloaded = jest.fn();
  client.on(client.documentsChanged, reloaded);
  client.doNewFolder('701', '7010');
  questions.mock.calls[0]?.[3]?.onPress?.(undefined as never, '样板间');
  while (questions.mock.calls.length < 2) await turn();
  await turn();
  // The second question stays unanswered, so the one reload comes from the failed request itself.
  expect([questions.mock.calls[1]?.slice(4), reloaded.mock.calls.length]).toEqual([
    ['样板间', '网络连接失败，请稍后重试'],
    1,
  ]);
});
