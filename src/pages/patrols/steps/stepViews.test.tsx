/*
 * Restores an interrupted review from a kept form and checks whether it may still be sent.
 * `continueReview` stores a form under the key `k1`, makes `loadPatrol` answer with the record as
 * it is now, and mounts the view with that key. The tests vary the steps that the record has
 * gained and the kept values.
 */
import '#/platform/testing/browserStorage';
import { fireEvent, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { legacy_createStore as createStore } from 'redux';
import { storage } from '#/core/session';
import { clearData, saveData } from '#/platform/storage/interruptedForm';
import { renderOverlays } from '#/widgets/overlay/testHelpers';
import { loadPatrol } from '../detail/usePatrol';
import { PatrolInspectionReviewView } from './stepViews';

jest.mock('../detail/usePatrol');

const rectified = { id: 5, billType: '整改' };

/** Opens an interrupted review of a rectification. The record now has the given steps. */
const continueReview = async (progressInfos: object[], formData = {}) => {
  // Member 51 is the reviewer in the record below who has not reviewed yet, so the step is still
  // this user's.
  jest.spyOn(storage, 'getMemberId').mockReturnValue('51');
  const inspectionInfo = { id: 3, qcState: 'unreviewed', reviewers: [{ userId: 41, reviewed: true }, { userId: 51 }] };
  jest.mocked(loadPatrol).mockResolvedValue({ inspectionInfo, progressInfos } as never);
  // The kept form knows only the rectification with id 5, whatever steps the record has by now.
  await saveData({
    pageData: { name: 'PatrolInspectionFormPage' },
    navigationData: {},
    formData,
    about: { inspectionInfo, progressInfos: [rectified] },
    submitKey: 'k1',
  });
  const params = { isRecover: true, keptForm: 'k1', params: { id: 3, inspectionType: 'qualityInspections' } };
  const navigation = { addListener: () => () => undefined, isFocused: () => true };
  renderOverlays(
    undefined,
    <Provider store={createStore(() => ({}))}>
      <PatrolInspectionReviewView
        navigation={navigation as never}
        route={{ key: 'step', name: 'PatrolInspectionFormPage', params }}
      />
    </Provider>,
  );
};
afterEach(() => clearData('k1'));

test.each([
  ['is continued after a colleague has reviewed the same rectification', { id: 6, billType: '复查' }, true],
  ['is not sent for a later rectification', { id: 7, billType: '整改' }, false],
])('an interrupted review of a patrol %s', async (_what, next, isContinued) => {
  await continueReview([rectified, next]);
  expect(await screen.findByText(isContinued ? '问题关闭' : /该单据在此期间已处理过一轮/)).toBeTruthy();
});

test('a patrol is not sent back with a deadline that has passed since the review was interrupted', async () => {
  // 86,400,000 ms are one day, so the kept deadline lies a day back when the review is continued.
  const rectificationGroup = { needRectification: true, date: new Date(Date.now() - 86_400_000).toISOString() };
  await continueReview([rectified], { description: '仍有缺口', rectificationGroup });
  fireEvent.press(await screen.findByText('问题退回'));
  expect(await screen.findByText(/整改期限不能早于当前日期/)).toBeTruthy();
});
