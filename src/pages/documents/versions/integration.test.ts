/*
 * Checks both steps from the server's answer to what the user sees: joining integrations with
 * buildings, then choosing the message and the model. Each row gives a status, the integrations, a
 * part of the expected message and whether a model opens.
 */
import { getIntegrationInfo, toBuildingModels } from './integration';

const buildings = [
  { id: 11, name: '1号楼' },
  { id: 12, name: '2号楼' },
];
/**
 * Source 99 matches no building. The join reverses the list and drops 99, so index 0 below is
 * building 11.
 */
const succeeded = [
  { integrateId: '6501', sourceId: '11', status: 'success' },
  { integrateId: '6502', sourceId: '99', status: 'success' },
];

test.each([
  ['success', succeeded, undefined, true],
  ['SUCCESS', succeeded, undefined, true],
  ['processing', succeeded, '先为您打开上一次成功的集成模型', true],
  ['processing', [{ integrateId: '6501', sourceId: '11', status: 'failed' }], '请稍后查看', false],
  ['failed', succeeded, '请重新发起模型集成', false],
  ['processing', [], '模型正在集成中', false],
  ['failed', [], '请确认模型文件格式有效', false],
  [undefined, [], '暂未发起集成模型', false],
])('after an integration that is %s, with %j', (lastModelIntegrationStatus, integrations, says, opens) => {
  // The upper-case row passes because the status is lower-cased before it is compared.
  const status = { lastModelIntegrationStatus };
  const models = toBuildingModels(integrations, status, buildings);
  // Buildings that don't belong to the project are omitted.
  expect(models.map(({ name }) => name)).toEqual(integrations.length ? ['1号楼'] : []);
  const { msg, integrationInfo } = getIntegrationInfo(models, '501', 0, status);
  if (says) expect(msg).toContain(says);
  else expect(msg).toBeUndefined();
  expect(integrationInfo).toEqual(opens ? { integrateId: '6501', containerId: '501', sourceId: '11' } : undefined);
});
