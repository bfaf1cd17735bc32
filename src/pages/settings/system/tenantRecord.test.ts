import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import * as configs from '#/services/tenantConfigs';
import { readRecord, replaceRecord } from './tenantRecord';

test('settings that are read for one tenant are not stored for the next one', async () => {
  storage.saveLastTenant('101');
  const seen = { commonConfig: { title: 'own' } };
  const read = jest.spyOn(configs, 'getTenantConfig').mockResolvedValue({ data: seen });
  const store = jest.spyOn(configs, 'updateTenantConfig').mockResolvedValue({});
  await replaceRecord(await readRecord(), seen);
  expect(store).toHaveBeenCalledTimes(1);
  read.mockImplementation(async () => {
    storage.saveLastTenant('102');
    return { data: seen as never };
  });
  await expect(replaceRecord(seen, {})).rejects.toThrow();
  expect(store).toHaveBeenCalledTimes(1);
});
