/*
 * Checks the form data that `flowPart` builds for an approval when the applicant uses another
 * language.
 */
import '#/transport/testing/localServer';
import i18next from 'i18next';
import { registerLanguagePack } from '#/core/i18n';
import type { PlanNode } from '#/services/plans';
import { flowPart } from './flow';

test('an approval names the state of the node in Chinese, whatever the language of the applicant', () => {
  // The pack does translate '未开始', so the expectation below would fail if the state were written
  // in the language of the applicant.
  registerLanguagePack({ en: { 未开始: 'Not started' } }, 'en', i18next);
  const node: PlanNode = { id: 701, executeStateForProject: 'NOT_STARTED' };
  const part = flowPart('nodeStart', { traceItem: { id: 811, flowTaskId: 9201 } }, undefined, { node, files: [] });
  expect(part?.formJsonString).toMatchObject({
    formData: expect.arrayContaining([{ name: 'executeStateForProject', label: '节点状态', value: '未开始' }]),
  });
});
