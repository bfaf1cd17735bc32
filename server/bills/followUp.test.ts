/** @jest-environment node */
import { startTestServer } from '../testHelpers';

test('a rectification can be edited and withdrawn by its author until it is reviewed', async () => {
  const server = await startTestServer();
  const [mine, others] = [await server.as('ligong'), await server.as('wangjian')];
  const inventory = '/quality/2001/qualityInventory';
  const list = (await mine(`${inventory}/all?size=100`)).json<{ content: { id: number; qcState: string }[] }>();
  const detail = async (id: number) => {
    const reply = await mine(`${inventory}/${id}/detail`);
    return reply.json<{ inspectionInfo: { qcState: string }; progressInfos: { id: number; description: string }[] }>();
  };
  const send = async (ask: typeof mine, method: string, path: string, body?: object) =>
    (await ask(`/quality/2001/qualityRectification${path}`, { method, body: JSON.stringify(body) })).status;

  let inspectionId = 0;
  for (const { id, qcState } of list.content) {
    if (qcState !== 'unrectified') continue;
    const flawId = (await detail(id)).progressInfos.at(-1)?.id ?? id;
    inspectionId = id;
    if ((await send(mine, 'POST', '/commit', { inspectionId, flawId, description: '已修补' })) === 200) break;
  }
  const [step] = (await detail(inspectionId)).progressInfos.slice(-1);
  const corrected = { inspectionId, description: '已凿除后修补' };
  expect(await send(others, 'PUT', `/${step?.id}/commit`, corrected)).toBe(403);
  expect(await send(mine, 'PUT', `/${step?.id}/commit`, corrected)).toBe(200);
  expect((await detail(inspectionId)).progressInfos.at(-1)).toMatchObject({
    id: step?.id,
    description: '已凿除后修补',
  });
  expect(await send(mine, 'DELETE', `/${step?.id}`)).toBe(200);
  expect((await detail(inspectionId)).inspectionInfo.qcState).toBe('unrectified');
  await server.close();
});

test('whoever has withdrawn an accepting review can review again', async () => {
  const server = await startTestServer();
  const reviewer = await server.as('wangjian');
  const [inventory, reviews] = ['/quality/2001/qualityInventory', '/quality/2001/qualityReviews'];
  const list = (await reviewer(`${inventory}/all?size=100`)).json<{ content: { id: number; qcState: string }[] }>();
  const inspectionId = list.content.find(({ qcState }) => qcState === 'unreviewed')?.id;
  const lastStep = async () => {
    const reply = await reviewer(`${inventory}/${inspectionId}/detail`);
    return reply.json<{ progressInfos: { id: number }[] }>().progressInfos.at(-1)?.id;
  };
  const body = { inspectionId, rectificationId: await lastStep(), status: 'accepted' };
  const accept = async () => (await reviewer(`${reviews}/commit`, { method: 'POST', body })).status;

  expect(await accept()).toBe(200);
  expect((await reviewer(`${reviews}/${await lastStep()}`, { method: 'DELETE' })).status).toBe(200);
  expect(await accept()).toBe(200);
  await server.close();
});
