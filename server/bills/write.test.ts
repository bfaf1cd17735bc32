/** @jest-environment node */
import { startTestServer } from '../testHelpers';

test('bills need a building, unless the tenant has hidden that field', async () => {
  const server = await startTestServer();
  const [manager, inspector] = [await server.as('zhanggong'), await server.as('zhangjian')];
  // Has a section but no buildingId. The deadline is the current time, which passes the check for
  // past deadlines.
  const bill = {
    segmentId: 1,
    description: '临边无防护',
    lastRectificationDate: Date.now(),
    addressCode: 'Tellan_Safety_Address_Job',
    lurkingPerilTypeCode: 'Tellan_Safety_Type_Site_Protection',
    lurkingPerilItems: [{ id: 301 }],
  };
  // Uses the commit path, because required fields are checked only on submission and a draft would
  // be saved without a building.
  const send = (key: string) => inspector(`/${key}/2001/${key}Inspection/commit`, { method: 'POST', body: bill });
  const statuses = async () => [(await send('quality')).status, (await send('safety')).status];
  expect(await statuses()).toEqual([400, 400]);

  // The field is hidden under qualityConfig alone, yet the expectation below covers the safety
  // service too.
  const value = JSON.stringify({ qualityConfig: { form: { site: { show: false } } } });
  const settings = { name: 'Tellan_Mobile_Custom_Config', value };
  await manager('/construction-basic/tenantConfig', { method: 'POST', body: settings });
  expect(await statuses()).toEqual([200, 200]);
  await server.close();
});
