import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/services/documents') as typeof import('#/services/documents')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
  ...(require('../place') as typeof import('../place')),
  ...(require('./batch') as typeof import('./batch')),
}));

test('after restoring files, the user is told which ones a colleague has permanently deleted meanwhile', async () => {
  await client.openSession('zhanggong', await server.login('zhanggong'));
  await client.changeTenantAndProject('101', '2001', true);
  const place = client.toFolderPlace({ containerId: '701', fileId: '7010' });
  const files = (await client.getDocsFilesChildrens('2001', '701', { fileId: '7010' })).filter(({ folder }) => !folder);
  const [purged, kept] = files;
  if (!purged || !kept) throw new Error('There are no files');
  await client.deleteDocFileBatch('701', [purged.fileId, kept.fileId]);
  await client.deleteTrashFileBatch('701', [purged.fileId]);
  const told = jest.spyOn(client.Toast, 'info').mockImplementation();
  await client.doRecovery(place, [purged, kept]);
  expect(told).toHaveBeenCalledWith(`已被彻底删除，无法还原：${purged.name}`, 5);
});
