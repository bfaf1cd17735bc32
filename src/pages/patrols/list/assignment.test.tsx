import '#/platform/testing/browserStorage';
import { render } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { storage } from '#/core/session';
import type { BatchAssignmentPage } from '#/records/menuLists/BatchAssignmentPage';
import { billSlots, type QueuedWrite } from '#/services/bills/slots';
import type { PatrolInfo } from '#/services/patrols';
import { PatrolInspectionAssignmentPage } from './assignment';

let assign: Parameters<typeof BatchAssignmentPage<PatrolInfo>>[0]['assign'];
jest.mock('#/records/menuLists/BatchAssignmentPage', () => ({
  BatchAssignmentPage: (page: { assign: typeof assign }) => {
    assign = page.assign;
    return null;
  },
}));

test('patrols are assigned in their project, and if they have to wait, the user is asked once', async () => {
  storage.saveProject(2001, '');
  const sent: QueuedWrite[] = [];
  billSlots.sendOrQueue = async (form) => {
    sent.push(form);
    storage.saveProject(2002, '');
    return { data: undefined, isQueued: true };
  };
  const page = { navigation: {} as never, route: { key: '' } };
  render(
    <Provider store={createStore(() => ({}), applyMiddleware(thunk))}>
      <PatrolInspectionAssignmentPage {...page} />
    </Provider>,
  );
  const patrols = [1, 2, 3].map((id) => ({ id, inspectionType: 'qualityInspections' }));
  expect(await assign(patrols as PatrolInfo[], { userId: 41, name: '李工' } as never)).toBe(true);
  expect(sent.map(({ url, isAgreed }) => [url.split('/')[2], isAgreed])).toEqual([
    ['2001', false],
    ['2001', true],
    ['2001', true],
  ]);
});
