/*
 * Runs the quality kind against a local server to check which actions each user gets for a bill,
 * and what a drawing shows in offline mode. Each test first signs in through become, because the
 * results depend on the user's rights and on the replies stored during the session.
 */
import { clientAndServer } from '#/transport/testing/localServer';
import type { Dot } from './ElementKind';

/**
 * The modules are required when this function is called, not when the test file loads. Their
 * exports are merged into one object, so a name exported twice would come from the later module.
 */
const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/offline/storedReplies') as typeof import('#/offline/storedReplies')),
  ...(require('#/transport/network/connection') as typeof import('#/transport/network/connection')),
  ...(require('#/rights/AuthorityUtil') as typeof import('#/rights/AuthorityUtil')),
  ...(require('#/transport/request') as typeof import('#/transport/request')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('./billKinds') as typeof import('./billKinds')),
});

const { server, client } = clientAndServer(load);

beforeAll(() => {
  Object.assign(client.requestSlots, client.offlineAnswers);
});

/**
 * The order matters: old data is cleared before the session opens, and the rights are requested
 * last, for the project that has just been entered.
 */
const become = async (name: string) => {
  client.storage.resetStorageData();
  await client.openSession(name, await server.login(name));
  await client.changeTenantAndProject('101', '2001', true);
  await client.AuthorityUtil.getModuleAuthTargets('2001', 'Tellan_Integration_Quality_Manage_For_Mobile');
};

const call = () => undefined;
const model = { docType: 1, fileId: 'F1', call } as const;
const drawing = { docType: 0, fileId: '6011', call } as const;

/**
 * A bill that was not loaded gives undefined, not an empty list, so its absence fails the
 * comparison.
 */
const offers = (dots: Dot[] = [], id: number) => {
  const dot = dots.find(({ inspectionId }) => inspectionId === id);
  return dot && client.qualityKind.actions?.(dot).map(({ text }) => text);
};

test.each<[user: string, mended: string[], reviewed: string[]]>([
  ['ligong', ['整改', '查看详情'], ['查看详情']],
  ['wangjian', ['查看详情'], ['复查', '查看详情']],
  ['zhangjian', ['查看详情'], ['查看详情']],
])('%s is offered only the permitted actions', async (user, toMend, toReview) => {
  await become(user);
  const dots = await client.qualityKind.loadDots?.(model);
  expect([offers(dots, 20004), offers(dots, 20010)]).toEqual([toMend, toReview]);
});

test('in offline mode, a file shows the bills that it had at the last online visit', async () => {
  await become('ligong');
  const seen = await client.qualityKind.loadDots?.(drawing);
  expect(seen).not.toHaveLength(0);
  await new Promise((resolve) => setTimeout(resolve, 100));
  client.setOfflineModal(true);
  // The count is taken after going offline. If it is unchanged at the end, neither the stored
  // drawing nor the one never visited caused a request.
  const before = (await server.requests()).length;
  expect(await client.qualityKind.loadDots?.(drawing)).toEqual(seen);
  await expect(client.qualityKind.loadDots?.({ ...drawing, fileId: '6021' })).rejects.toThrow('加载失败');
  expect(await server.requests()).toHaveLength(before);
});
