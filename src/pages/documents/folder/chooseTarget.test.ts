/*
 * Checks that relocate gives up with a message if the target folder's current files can't be
 * loaded, even though the device holds an earlier list. The order matters: log in and set the
 * project, store a list, then lose the reply and start the copy.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/offline/storedReplies') as typeof import('#/offline/storedReplies')),
  ...(require('#/services/documents') as typeof import('#/services/documents')),
  ...(require('#/transport/request') as typeof import('#/transport/request')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
  ...(require('../place') as typeof import('../place')),
  ...(require('./chooseTarget') as typeof import('./chooseTarget')),
}));

test('nothing is copied if the client cannot find out whether that would replace files of others', async () => {
  const { storage, requestSlots, offlineAnswers, getDocsFilesChildrens, Toast, relocate } = client;
  Object.assign(requestSlots, offlineAnswers);
  storage.saveLoginToken(await server.login('zhanggong'), '9001');
  storage.saveLastTenant('101');
  storage.saveProject('2001', '');
  const folder = { fileId: '7012' };
  const file = { fileId: '7023', name: '现场说明.txt', createTimeShow: '' };
  const path = '/doc/2001/docs/versions/701/files/children';
  // The device now has a copy of the list, but a colleague may have added a file since.
  await getDocsFilesChildrens('2001', '701', folder);
  // Asks again until there is a stored reply, as it may be written after the request has returned.
  // Without a stored list, the test wouldn't show that relocate ignores it.
  while (!(await requestSlots.requestJSON(`${path}?&fileId=7012&withPrivilege=true`, { method: 'GET' })));
  const told = jest.spyOn(Toast, 'info').mockImplementation();
  // The right to create is given, so that a missing right can't be the reason for stopping.
  const place = client.toFolderPlace({ containerId: '701', ...folder, userPrivilege: { create: true } });
  // Set up only now, because the first request for this path needs its reply.
  await server.loseReply(path);
  await relocate(
    { action: 'copyto', files: [file], onDone: () => undefined },
    { navigation: null, page: 'DocProjectFileListView', place, title: '' },
  );
  expect(told).toHaveBeenCalledWith('加载失败', 2);
});
