/*
 * Opens the step page with a report form that was saved earlier, and checks that the form is
 * continued only if the delivery is still in the state in which it was begun. The loaded delivery
 * is at the second sample, so a form from the first one has to be refused.
 */
import '#/platform/testing/browserStorage';
import { screen } from '@testing-library/react-native';
import { storage } from '#/core/session';
import { saveData } from '#/platform/storage/interruptedForm';
import { renderOverlays } from '#/widgets/overlay/testHelpers';
import FacilityStepPage from './FacilityStepPage';

/**
 * The quantities differ, so finding 6组 proves that the page shows the second sample and not the
 * first.
 */
const mockDelivery = {
  acceptanceInfo: { id: 1, qcState: 'retesting' },
  supervisorConfirmInfo: { sendUserId: 51 },
  testInfo: { quantity: '3' },
  retestInfo: { quantity: '6' },
};
jest.mock('#/services/materials', () => ({
  ...jest.requireActual('#/services/materials'),
  getFacilityDetail: async () => mockDelivery,
}));

test.each([
  ['the first sample is not continued for the second', 'testing', '该单据在此期间已处理过一轮，请返回后重新打开并填写'],
  ['the second sample is continued', 'retesting', '6组'],
])('an interrupted report about %s', async (_what, qcState, shown) => {
  jest.spyOn(storage, 'getMemberId').mockReturnValue('51');
  const name = 'FacilityReportPage';
  const params = { acceptanceId: 1, keptForm: 'k1' };
  // The delivery as it was when the form was saved.
  const about = { ...mockDelivery, acceptanceInfo: { id: 1, qcState } };
  const formData = { files: [{ objectId: 'ob-1' }], '(words)': ['files'] };
  await saveData({ pageData: { name }, navigationData: params, formData, about, submitKey: 'k1' });
  const navigation = { addListener: () => () => undefined, dispatch: () => undefined, isFocused: () => true };
  const route = { key: 'step', name, params: { ...params, isRecover: true } };
  renderOverlays(undefined, <FacilityStepPage navigation={navigation as never} route={route} />);
  expect(await screen.findByText(shown)).toBeTruthy();
});
