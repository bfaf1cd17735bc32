import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import type { StepSettings } from '#/records/form/StepPage';
import * as service from '#/services/samples';
import EvaluationPage from './EvaluationPage';

test.each<[string, object | undefined, isOpened: boolean]>([
  ['opens with its content', { id: 6601, description: '节点清楚' }, true],
  ['does not open as an empty form after an empty reply', {}, false],
  ['does not open as an empty form without a reply', undefined, false],
])('a saved evaluation %s', async (_, saved, isOpened) => {
  jest.spyOn(storage, 'getMemberId').mockReturnValue('51');
  jest.spyOn(service, 'getSampleProjectDetail').mockResolvedValue({
    acceptanceInfo: { id: 6501, nextStep: 'REVIEWER', reviewers: [{ userId: 51, evaluationId: 6601, passed: false }] },
  });
  jest.spyOn(service, 'getSaveSamplePrjectInfo').mockResolvedValue(saved as never);
  const params = { projectId: 2001, id: 6501, evaluationType: 'REVIEWER' };
  const page = EvaluationPage({ navigation: {} as never, route: { key: '', name: '', params } });
  const { load }: StepSettings<unknown> = Object(page).props;
  expect(Boolean(await load())).toBe(isOpened);
});
