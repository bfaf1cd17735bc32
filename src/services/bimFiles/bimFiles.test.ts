/*
 * Checks which models and drawings `fetchData` offers for a building or a section, and which
 * released version is found, with and without a network. All tests share one session and project,
 * opened once, and the server is not reset between them. A test that switches the network off
 * therefore has to switch it on again.
 */
import { clientAndServer } from '#/transport/testing/localServer';
import type { FileQuery } from './index';

const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('../session/login') as typeof import('../session/login')),
  ...(require('../tenant') as typeof import('../tenant')),
  ...(require('./index') as typeof import('./index')),
  ...(require('#/transport/responseCache') as typeof import('#/transport/responseCache')),
});

const { server, client } = clientAndServer(load);

beforeAll(async () => {
  await client.openSession('zhanggong', await server.login('zhanggong'));
  await client.changeTenantAndProject('101', '2001', true);
});

const MODELS = 1;
const DRAWINGS = 0;
const named = (files: { name: string }[]) => files.map(({ name }) => name);

// `all` counts the files before the building filter: building 12 shows one of 2 models. With
// `isFixed` the other model is missing from `allFiles` as well, and the group '单体' disappears.
test.each<[what: string, query: FileQuery, shown: string[], all: number, groups: string[]]>([
  [
    'a selected building shows only its models',
    { docType: MODELS, buildingId: '12' },
    ['2号楼.rvt'],
    2,
    ['单体', '专业'],
  ],
  [
    'a fixed building permits no other choice',
    { docType: MODELS, buildingId: 12, isFixed: true },
    ['2号楼.rvt'],
    1,
    ['专业'],
  ],
  [
    'a section of the site shows the models of its buildings',
    { docType: MODELS, segment: { id: 1, buildingIds: '11' } },
    ['1号楼.rvt'],
    1,
    ['单体', '专业'],
  ],
  [
    'drawings without a building are always shown',
    { docType: DRAWINGS, buildingId: 12 },
    ['一层平面图.dwg'],
    1,
    ['单体', '专业'],
  ],
])('%s', async (_what, query, shown, all, groups) => {
  const { dataList, allFiles, filterInfo } = await client.fetchData(query);
  // Models of other specialties are left out of the comparison, while drawings all count.
  const ofStructure = (file: { specialtyName?: string }) => query.docType === DRAWINGS || file.specialtyName === '结构';
  expect(named(dataList.filter(ofStructure))).toEqual(shown);
  expect(allFiles.filter(ofStructure)).toHaveLength(all);
  expect(filterInfo.groups.map(({ name }) => name)).toEqual(groups);
  // The filter matches the files that are shown.
  expect(client.filterBimFile(allFiles, filterInfo).dataList).toEqual(dataList);
});

test('without a network, the downloaded files are offered', async () => {
  // `false` means that there is no network.
  client.storage.setOfflineState(false);
  // Relies on the values above: 1 for models gives one file, 0 for drawings gives none.
  client.bimFileSlots.getDownloaded = async (docType) => (docType ? [{ fileId: 'F1', name: '1号楼.rvt' }] : []);
  const models = await client.fetchData({ docType: MODELS });
  const drawings = await client.fetchData({ docType: DRAWINGS });
  // Restored before the checks, so that a failing one does not leave the next test without a
  // network.
  client.storage.setOfflineState(true);
  expect([named(models.dataList), models.error]).toEqual([['1号楼.rvt'], undefined]);
  // An empty list of downloads is reported in `error`; the call does not reject.
  expect([named(drawings.dataList), drawings.error]).toEqual([[], '离线图纸未下载']);
});

test('a new release is found at once, even after repeated requests for the previous one', async () => {
  const base = '/construct-model/model';
  const { latestVersionId: former } = await client.fetchLastReleasedVersion(base);
  expect(await client.fetchLastReleasedVersion(base)).toMatchObject({ latestVersionId: former });
  // From here on the server names 999, which has to replace the version that was just returned
  // twice.
  await server.fail(`${base}/2001/docs/versions/lastReleased`, { status: 200, body: { versionId: '999' } });
  expect(await client.fetchLastReleasedVersion(base)).toMatchObject({ latestVersionId: '999' });
  // A version that was downloaded since is newer than the last reply.
  client.storage.setLatestVersionId('2001', '1000', base);
  client.storage.setOfflineState(false);
  // The stored 1000 wins over 999, the last reply.
  expect(await client.fetchLastReleasedVersion(base)).toEqual({ latestVersionId: '1000' });
  client.storage.setOfflineState(true);
});
