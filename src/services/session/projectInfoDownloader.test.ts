import { clientAndServer } from '#/transport/testing/localServer';

const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('../projects') as typeof import('../projects')),
  ...(require('./projectInfoDownloader') as typeof import('./projectInfoDownloader')),
});

const { server, client } = clientAndServer(load);

const path = '/pmbasic/projects/available';
const page = (...names: string[]) => ({
  status: 200,
  body: { content: names.map((name) => ({ id: name, name })), totalPages: 3 },
});

test('the project list works offline, and a page that fails to load keeps its earlier copy', async () => {
  const { storage, ProjectInfoDownloader, getProjectsAvailable } = client;
  storage.saveLoginToken(await server.login('zhanggong'), '9001');
  for (const reply of [page('a1'), page('a2'), page('a3'), page('b1'), {}, page()]) await server.fail(path, reply);
  await new ProjectInfoDownloader().downloadProjectInfo('101');
  await new ProjectInfoDownloader().downloadProjectInfo('101');

  storage.setOfflineState(false);
  const offline = async (index: number) => (await getProjectsAvailable(index, 16, '', '101'))?.data.content[0]?.name;
  expect([await offline(0), await offline(1), await offline(2), await offline(3)]).toEqual([
    'b1',
    'a2',
    'a3',
    undefined,
  ]);
  // The next user of the device has other projects.
  storage.saveLoginToken('other', '9031');
  expect(await offline(0)).toBeUndefined();
});
