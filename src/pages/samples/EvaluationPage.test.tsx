/*
 * Tests that a restored evaluation form is combined with a newer draft from the server. The kept
 * form contributes the text the user had typed, while the photo comes from the draft. The page is
 * opened as a recovery, the draft is saved again, and the request must contain both.
 */
import '#/platform/testing/browserStorage';
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { storage } from '#/core/session';
import { saveData } from '#/platform/storage/interruptedForm';
import * as service from '#/services/samples';
import { renderOverlays } from '#/widgets/overlay/testHelpers';
import EvaluationPage from './EvaluationPage';

test('an interrupted evaluation keeps the photos that were saved on another device meanwhile', async () => {
  jest.spyOn(storage, 'getMemberId').mockReturnValue('51');
  // The user id matches the mocked member id, and evaluation 7 leads the page to the saved draft
  // below.
  const reviewers = [{ userId: 51, evaluationId: 7, passed: false }];
  const acceptanceInfo = { id: 1, state: 'REVIEWER', nextStep: 'REVIEWER', reviewers };
  jest.spyOn(service, 'getSampleProjectDetail').mockResolvedValue({ acceptanceInfo });
  const saved = { id: 7, evaluationType: 'REVIEWER', files: [{ objectId: 'ob-1', name: 'a.jpg' }] };
  jest.spyOn(service, 'getSaveSamplePrjectInfo').mockResolvedValue(saved as never);
  const update = jest.spyOn(service, 'updateEditSampleProjectInfo').mockResolvedValue({});

  const name = 'EvaluationPage';
  const params = { projectId: 2001, id: 1, evaluationType: 'REVIEWER', keptForm: 'k1' };
  // Both lists are empty and noted as unchanged. Such a list must give way to the draft's photo
  // instead of removing it.
  const lists = { files: [], videos: [], '(unchanged)': ['files', 'videos'] };
  const formData = { description: '节点清楚', ...lists, '(words)': ['description'] };
  // Must be stored before rendering, under the same key 'k1' that the route passes as `keptForm`.
  await saveData({ pageData: { name }, navigationData: params, formData, submitKey: 'k1' });
  const navigation = { addListener: () => () => undefined, dispatch: () => undefined, isFocused: () => true };
  const opened = { ...navigation, getState: () => ({ routes: [] }) };
  const route = { key: 'step', name, params: { ...params, isRecover: true } };
  renderOverlays(undefined, <EvaluationPage navigation={opened as never} route={route} />);
  await screen.findByDisplayValue('节点清楚');
  await fireEvent.press(screen.getByText('保存'));
  await waitFor(() => expect(update).toHaveBeenCalled());
  // An update, not a new evaluation, is expected because the draft already has an id.
  expect(update.mock.lastCall?.[0].props).toMatchObject({ description: '节点清楚', files: [{ objectId: 'ob-1' }] });
});
