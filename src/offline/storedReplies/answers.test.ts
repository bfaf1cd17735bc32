/*
 * Checks which stored copy answers a request and which replies become copies, with one client and
 * one local server for the tests. Copies are written straight into a store or left behind by an
 * online request, and are then asked for through `offline.requestJSON`, which resolves to null if
 * nothing fits, or through the client in offline mode. They belong to the folder of the present
 * user, tenant and project, so login and `enter` come before storing. Replies are stored in the
 * background, so tests have to wait before they look for them.
 */
import { clientAndServer } from '#/transport/testing/localServer';
import type { OfflineDataSource } from '../moduleOfflineData';

const load = () => ({
  ...(require('#/transport/request') as typeof import('#/transport/request')),
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/services/documents') as typeof import('#/services/documents')),
  ...(require('#/transport/network/connection') as typeof import('#/transport/network/connection')),
  ...(require('../dataFolders') as typeof import('../dataFolders')),
  offline: require('./index') as typeof import('./index'),
});

const { server, client } = clientAndServer(load);

beforeAll(() => {
  Object.assign(client.requestSlots, client.offline.offlineAnswers);
});

/**
 * Changes the folder in which copies are sought and stored, because requests that name no project
 * use the current one.
 */
const enter = (projectId: number) => {
  client.storage.saveLastTenant('101');
  client.storage.saveProject(projectId, '');
};
const get = { method: 'GET' } as const;

// Login and project are set first, because offline mode and `clearDownloads` apply to the current
// project. Copies in project 2002 and in `LocalData` are not cleared, so tests that use
// `LocalData` need names of their own.
beforeEach(async () => {
  await server.reset();
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
  enter(2001);
  client.setOfflineModal(false);
  await client.offline.LocalDataFileLoader.clearDownloads();
});

/**
 * Writes a bare reply without the digest of a login. `loadCopy` then treats its token as empty, so
 * a request with `checkToken` does not find it.
 */
const store = (path: string, data: unknown) => client.OfflineBasicData().saveData(path, { data });

const attachment = '/kelvo/attachment/attachment';
const firms = '/pmbasic/projects/2001/coperationCorps';
/**
 * The inactive member 42 and the firm without a type are the edge cases: the former is left out
 * when active people are asked for, the latter stays in a list for any type.
 */
const [contractor, supervisor, owner, unnamed] = [
  { id: 21, coperationAuthEnum: 'SGDW', coperationRoles: [{ userId: 41 }, { userId: 42, active: false }] },
  { id: 22, coperationAuthEnum: 'JLDW' },
  { id: 23, coperationAuthEnum: 'JSDW' },
  { id: 24 },
];

// Each row has a title, the path that is asked for and the expected data. None of these paths is
// stored itself, so each answer has to be derived from a copy with a wider or different query. An
// empty list of types means no filter, an unknown firm gives an empty list, and the modules come
// back as the whole stored list, including C.
test.each([
  ['the preview of a file', `${attachment}/viewingUrl?objectId=ob-1&x=1`, { data: 'file' }],
  ['the thumbnail of a file', `${attachment}/url?objectId=ob-1&thumbnail=true&thumbnailSize=origin`, { data: 'file' }],
  ['firms by type', `${firms}/list?coperationTypes=SGDW,JLDW&withMember=true`, [contractor, supervisor, unnamed]],
  ['firms of all types', `${firms}/list?coperationTypes=&withMember=true`, [contractor, supervisor, owner, unnamed]],
  ['the people of a firm', `${firms}/21/coperationRoles?active=true`, [{ userId: 41 }]],
  ['the people of an unknown firm', `${firms}/99/coperationRoles?active=true`, []],
  [
    'firms with any of several roles',
    '/pmbasic/projects/2001/supporters?deptTypeEnums=SGDW,JLDW',
    [{ id: 31, deptTypeEnum: 'SGDW' }],
  ],
  ['the records of some modules', '/app/modules?codes=A,B', [{ code: 'A' }, { code: 'C' }]],
])('taken from the downloaded data: %s', async (_, path, data) => {
  await store(`${attachment}/url?objectId=ob-1&thumbnail=false`, { data: 'file' });
  await store(`${firms}/list?withMember=true`, [contractor, supervisor, owner, unnamed]);
  await store('/pmbasic/projects/2001/supporters?deptTypeEnums=JSDW,SJDW,JLDW,SGDW', [
    { id: 31, deptTypeEnum: 'SGDW' },
    { id: 32, deptTypeEnum: 'JSDW' },
  ]);
  await store('/app/modules', [{ code: 'A' }, { code: 'C' }]);
  expect(await client.offline.requestJSON(path, get)).toEqual({ data });
});

test('the newer of two stored replies is used, so a new member of a firm is found offline', async () => {
  const part = `${firms}/list?coperationTypes=SGDW&withMember=true`;
  // Keeps the times of two writes apart, since these times decide which copy is used.
  const later = () => new Promise((pass) => setTimeout(pass, 20));
  await store(part, [{ ...contractor, coperationRoles: [] }]);
  await later();
  await store(`${firms}/list?withMember=true`, [contractor]);
  // The copy for the exact path still has no members, but the full list is newer, so the answer is
  // filtered from that list.
  expect(await client.offline.requestJSON(part, get)).toEqual({ data: [contractor] });
  await later();
  await store(part, [contractor, unnamed]);
  expect(await client.offline.requestJSON(part, get)).toEqual({ data: [contractor, unnamed] });
});

describe('rules of the modules', () => {
  // Types A, B, A let a filter match two records, and `parts` is null in two of them to show that
  // a missing member becomes an empty list.
  const points = [
    { id: 1, type: { code: 'A' }, parts: [7] },
    { id: 2, type: { code: 'B' }, parts: null },
    { id: 3, type: { code: 'A' }, parts: null },
  ];
  // `index` is the number of a group in the matched address, and `dataKey` is the path to the
  // compared value in a record. For `/points/by/A/2001`, group 1 is A, which fits the records 1
  // and 3.
  const byType = { index: 1, dataKey: 'type.code' };
  // Gives project 2001 a module M with one source of offline data. Module N has null instead of
  // rules, which must not disturb the search.
  const hold = (source: Partial<OfflineDataSource>, offlineVersion = 0) => {
    const offlineDatas = [{ name: '', dataUrl: '/points/{projectId}', ...source }];
    client.storage.setActionRightsAll(2001, {
      availableMenus: [{}],
      onlineOnlyMenus: [{}],
      availableModules: [
        {
          M: { id: 1, code: 'M', name: 'M', extData: { offlineVersion, offlineDatas } },
          N: { id: 2, code: 'N', name: 'N', extData: { offlineVersion: null, offlineDatas: null } },
        },
      ],
    });
  };

  // Without `retArray`, the answer is the first match alone, here record 1 although record 3 fits
  // too, or an empty object if there is no match.
  test.each([
    ['one record', { filterKeys: [byType] }, points[0]],
    ['all records', { filterKeys: [byType], retArray: true }, [points[0], points[2]]],
    ['a member of the records', { filterKeys: [byType], retArray: true, dataFiled: 'parts' }, [[7], []]],
    ['an empty record if none matches', { filterKeys: [{ index: 1, dataKey: 'type.none' }] }, {}],
    ['records by a list of values', { multirecordKeys: [byType], retArray: true }, [points[0], points[2]]],
    ['the whole list', { retArray: true }, points],
  ])('answer %s', async (_, mapping, data) => {
    // The first pattern is not a valid regular expression and must not keep the second from being
    // tried. Group 2 then replaces the placeholder: `/points/by/A/2001` leads to the copy of
    // `/points/2001`.
    hold({
      mappings: [
        {
          urlRegs: ['([', '/points/by/(\\w+)/(\\d+)'],
          replaceKeys: [{ index: 2, dataKey: '{projectId}' }],
          ...mapping,
        },
      ],
    });
    await store('/points/2001', points);
    expect(await client.offline.requestJSON('/points/by/A/2001', get)).toEqual({ data });
  });

  test('mark a POST that only reads; all others are refused offline', async () => {
    hold({ method: 'POST', mappings: [{ urlRegs: ['/points/by/(\\w+)'], retArray: true, filterKeys: [byType] }] });
    await store('/points/2001', points);
    // This mapping has no `replaceKeys`, so the copy for `/points/by/B` is sought under the name
    // with the placeholder still in it.
    await store('/points/{projectId}', points);
    client.setOfflineModal(true);
    const post = { method: 'POST', body: '{"page":0}' } as const;
    // The copy was stored under the bare path, which `namesOf` tries after the name with the
    // digest of the body.
    expect(await client.requestJSON('/points/2001', post)).toMatchObject({ data: [{ id: 1 }, { id: 2 }, { id: 3 }] });
    expect(await (await client.requestSimple('/points/by/B', post))?.json()).toMatchObject([{ id: 2 }]);
    // An address that fits no rule and another method on a known address are both refused.
    for (const [path, method] of [
      ['/points', 'POST'],
      ['/points/2001', 'PUT'],
    ] as const)
      await expect(client.requestJSON(path, { ...post, method })).rejects.toThrow('当前处于离线模式');
  });

  test('of a later version are ignored', async () => {
    hold({ mappings: [{ urlRegs: ['/points/by/(\\w+)'] }] }, client.storage.offlineVersion + 1);
    // The copy is there, so the null below can only come from the version of the rules.
    await store('/points/{projectId}', points);
    expect(await client.offline.requestJSON('/points/by/A', get)).toBeNull();
  });
});

const user = '/uaa/user';
/**
 * Waits until a reply has been stored, because the request resolves without waiting for the write.
 * It has no limit of its own: if no copy appears, the time limit of the test ends it.
 */
const copied = async (path: string) => {
  for (;;) {
    const copy = await client.offline.requestJSON(path, get);
    if (copy) return copy;
    await new Promise((resolve) => setTimeout(resolve, 5));
  }
};

test('a project in offline mode uses its own copies and sends nothing', async () => {
  const online = await client.requestJSON(user, { ...get, kind: 'kept' });
  await copied(user);
  client.setOfflineModal(true);
  const before = (await server.requests()).length;

  expect(await client.requestJSON(user, get)).toEqual(online);
  expect(await (await client.requestSimple(user, get))?.json()).toEqual(online?.data);
  // A read without a copy resolves to undefined, while a write is rejected, so the user learns
  // that it was not sent.
  expect(await client.requestJSON('/unknown', get)).toBeUndefined();
  await expect(client.requestJSON(user, { method: 'PUT', body: '{}' })).rejects.toThrow('当前处于离线模式');
  expect(await server.requests()).toHaveLength(before);

  // Both the offline mode and the copies belong to project 2001, so the other project is online
  // and finds nothing.
  enter(2002);
  expect(client.worksOffline()).toBe(false);
  expect(await client.offline.requestJSON(user, get)).toBeNull();
});

test('a folder that was loaded in one order can be shown in any other order offline', async () => {
  const list = async (orderByType: string, order: string) => {
    const files = await client.getDocsFilesChildrens('2001', '701', { fileId: '7010', orderByType, order });
    return files.map(({ name }) => name);
  };
  // The order given by the server is the standard for the order that the client has to produce
  // offline.
  const byName = await list('NAME_CHN', 'desc');
  expect(await list('time', 'asc')).not.toEqual(byName);
  // Removes the copy from the requests above, so that the answer offline can only come from the
  // folder as loaded by time.
  await client.offline.LocalDataFileLoader.clearDownloads();
  await list('time', 'asc');
  // The name of the copy contains no order, so one copy serves them all.
  await copied('/doc/2001/docs/versions/701/files/children?&fileId=7010&withPrivilege=true');
  // The folder may be opened just before the network is lost.
  const early = list('NAME_CHN', 'desc');
  client.setOfflineModal(true);
  expect([await early, await list('NAME_CHN', 'desc')]).toEqual([byName, byName]);
});

describe('a reply of which the device has a copy', () => {
  // A fixed wait is needed here: `copied` would return the old copy at once, and some tests check
  // that nothing is written.
  const settled = () => new Promise((resolve) => setTimeout(resolve, 100));
  const kept = async () => (await client.offline.requestJSON(user, get))?.data;
  const old = { username: 'yesterday' };
  beforeEach(() => store(user, old));

  // The request names no kind of storage. The reply still replaces the copy, because `findCopy`
  // finds its name in the basic data.
  test('updates the copy, whatever the options of the request', async () => {
    await client.requestJSON(user, get);
    await settled();
    expect(await kept()).toMatchObject({ username: 'zhanggong' });
  });

  test('is stored for the project in which it was requested', async () => {
    // The delay lets the project change before the reply arrives. The folder must be the one from
    // the time of the request, so 2002 stays without a copy.
    await server.delay(user, 50);
    const reply = client.requestJSON(user, { ...get, kind: 'kept' });
    enter(2002);
    await reply;
    await settled();
    expect(await kept()).toBeUndefined();
    enter(2001);
    expect(await kept()).toMatchObject({ username: 'zhanggong' });
  });

  test('changes nothing if it is for another tenant, and the copy is not used for that tenant', async () => {
    client.storage.saveLoginToken(await server.login('wangwu'), '9061');
    // The login has changed the user and thereby the folder, so the old copy is stored again for
    // this user.
    await store(user, old);
    // The request names another tenant but no project, so `ownerOf` returns undefined: nothing is
    // stored and no folder is searched.
    const elsewhere = { ...get, headers: { 'X-PELTO-TENANT': '102' } };
    await client.requestJSON(user, { ...elsewhere, kind: 'kept' });
    await settled();
    expect(await kept()).toEqual(old);
    expect(await client.offline.requestJSON(user, elsewhere)).toBeNull();
  });
});

test('what another server says about its records is not taken for the own ones', async () => {
  const noteReply = jest.fn();
  client.offline.recordAnswers.noteReply = noteReply;
  const path = '/quality/2001/qualityInventory/20001/detail';
  // The replies are equal and only the server differs. Without a base, the request goes to the
  // client's own server, whose reply is the one to be noted.
  for (const base of [server.webUrl, undefined]) {
    await server.fail(path, { status: 200, body: { inspectionInfo: { id: 20001 } } });
    await client.requestJSON(path, get, base);
  }
  expect(noteReply).toHaveBeenCalledTimes(1);
});

test('a copy that belongs to one login is not used for the next one', async () => {
  const options = { ...get, isLocalData: true, checkToken: true };
  await client.requestJSON(user, options);
  await copied(user);
  expect(await client.offline.requestJSON(user, options)).toMatchObject({ data: { username: 'zhanggong' } });
  // The user id stays the same, so the folder does too. Only the digest of the login token tells
  // the copy apart.
  client.storage.saveLoginToken('another', '9001');
  expect(await client.offline.requestJSON(user, options)).toBeNull();
});

test('a web module reads a stored reply unchanged, and its own values as it wrote them', async () => {
  const { entryOf, keptValue, LocalDataFileLoader } = client.offline;
  const local = client.LocalData();
  await LocalDataFileLoader.keep(local, 'a reply', { data: [1] });
  expect(keptValue(await local.loadData('a reply', null))).toEqual({ data: [1] });
  // The first token is no digest, so the value is stored as it is. The second value looks like a
  // copy, so `entryOf` wraps it, and `keptValue` removes only that wrapper.
  for (const own of [{ value: 1, token: 'mine' }, { value: 1, token: '' }, 'text'])
    expect(keptValue(entryOf(own))).toEqual(own);
});

test('an empty reply or a refusal with status 200 is stored, but never replaces one with content', async () => {
  const { LocalDataFileLoader } = client.offline;
  const local = client.LocalData();
  const keep = (data: unknown) => LocalDataFileLoader.keep(local, 'no photos yet', { data });
  const refusal = { code: '500', message: '服务器忙' };
  // The calls run one after another, since each looks at what the previous one stored. Empty
  // replies and the refusal may replace each other until `[1]` brings content.
  for (const data of [null, undefined, {}, refusal, null, [1]]) await keep(data);
  // Now the copy has content, so each of these fails and leaves it in place.
  for (const data of [null, {}, refusal]) await expect(keep(data)).rejects.toThrow('服务器没有返回数据');
  expect(await LocalDataFileLoader.loadData('no photos yet')).toEqual({ data: [1] });
});
