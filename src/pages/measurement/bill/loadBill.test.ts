import { clientAndServer } from '#/services/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('./loadBill') as typeof import('./loadBill')),
  ...(require('./onDevice') as typeof import('./onDevice')),
  ...(require('#/services/measurement') as typeof import('#/services/measurement')),
}));

test('readings of this device that came too late for a submitted bill stay until their user lets them go', async () => {
  const { storage, loadBill, billsHere, getMeasurementInventoryDetail } = client;
  storage.saveLoginToken(await server.login('zhangjian'), '9031');
  storage.saveLastTenant('101');
  storage.savePortalType(storage.project);
  storage.saveProject(2001, '');
  const page = await (await server.as('zhangjian'))('/measurement/2001/measurementInventory/all?qcState=qualified');
  const id = page.json<{ content: { id: number }[] }>().content[0]?.id ?? 0;
  const bill = (await getMeasurementInventoryDetail('2001', id))?.data;
  const [first] = bill?.inspectionInfo.items ?? [];
  if (!bill || !first) throw new Error('no measured bill');

  const keep = (value: string) => {
    const measurementRecords = [{ areaRecords: [{ measureValues: [{ index: 0, value }] }] }];
    const record = { ...first, measurementRecords };
    const inspectionInfo = { ...bill.inspectionInfo, items: [record] };
    return billsHere.keep({ ...bill, inspectionInfo, unsent: { records: [record] } });
  };
  await keep('77');
  expect((await loadBill('2001', id))?.notTaken).toMatchObject([{ itemId: first.itemId }]);
  expect(await billsHere.load(id)).not.toBeNull();

  // What the server has, though its answer was lost, is no longer needed here.
  await billsHere.keep({ ...bill, unsent: { records: [first] } });
  expect((await loadBill('2001', id))?.notTaken).toBeUndefined();
  expect(await billsHere.load(id)).toBeNull();
});
