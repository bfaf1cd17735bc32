/*
 * Checks what the account functions and some others in `API` really send, by reading the requests
 * that a local test server has recorded. Each test starts with a reset server and a fresh login,
 * calls a function and then inspects the query or headers of the last request, or makes sure that
 * there was none.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('../API') as typeof import('../API')),
});

const { server, client } = clientAndServer(load);
beforeEach(async () => {
  await server.reset();
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
});

const lastRequest = async () => (await server.requests()).at(-1);
const decoded = (text = '') => Buffer.from(text, 'base64').toString('utf8');

/** Its Base64 text contains a "+", which a URL decodes as a space unless it is encoded. */
const password = '密>>>>码';

// The typed texts contain characters with a meaning in URLs. Unencoded, 'a&active=false' would
// arrive as the login name 'a' and a separate parameter `active`.
test.each<[string, () => Promise<unknown>, object]>([
  ['a project name', () => client.API.getProjectsAvailable(0, 16, 'A&B+C #1'), { nameKeyword: 'A&B+C #1' }],
  ['an account name', () => client.API.queryUserByLoginName('a&active=false'), { loginName: 'a&active=false' }],
  [
    'a search text for messages',
    () => client.API.messageMessages('2001', 0, 'NOTIFICATION', { keywords: '50%' }),
    { keywords: '50%' },
  ],
  [
    'several types of companies',
    () => client.API.getCoperationCorpsList(2001, ['SGDW', 'JLDW'], true),
    { coperationTypes: 'SGDW,JLDW', withMember: 'true' },
  ],
])('%s arrives as it was typed', async (_, ask, query) => {
  // Only the request matters here, so a failed reply is ignored. Other parameters in the query are
  // allowed.
  await ask().catch(() => undefined);
  expect((await lastRequest())?.query).toMatchObject(query);
});

test('a new password arrives as it was typed', async () => {
  await client.API.forgotReset('13800000001', '123456', password).catch(() => undefined);
  expect(decoded((await lastRequest())?.query.pwd)).toBe(password);
});

test('refreshing the login sends the stored token in the query and not in a header', async () => {
  const answer = await client.API.refreshToken();
  const { query, headers } = (await lastRequest()) ?? {};
  expect([answer.status, query?.token]).toEqual([200, client.storage.getLoginToken()]);
  expect(headers).not.toHaveProperty('authorization');
});

test('module rights are requested only online, and without an organisation at the enterprise level', async () => {
  const { API, storage } = client;
  const code = 'Tellan_Document_For_Mobile';
  storage.saveLastTenant('101');
  await API.getModuleAuthTargets(storage.enterprise, code);
  expect((await lastRequest())?.query).toEqual({});
  // Empties the record of requests, so that the final check covers just the two calls below.
  await server.reset();
  storage.setOfflineState(false);
  expect(await API.getModuleAuthTargets('2001', code)).toBeNull();
  storage.setOfflineState(true);
  // Online again, so here it is the missing module code that prevents the request.
  expect(await API.getModuleAuthTargets('2001')).toBeNull();
  expect(await server.requests()).toEqual([]);
});
