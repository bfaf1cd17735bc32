/*
 * Checks that the detail page restores a saved opinion for a task that has already ended, shows it
 * with the loaded task, and leaves no saved form behind after it is unmounted. The task request is
 * mocked, while the form goes through saveData and loadData.
 */
import '#/platform/testing/browserStorage';
import { screen } from '@testing-library/react-native';
import { loadData, saveData } from '#/platform/storage/interruptedForm';
import * as tasks from '#/services/tasks';
import { renderOverlays } from '#/widgets/overlay/testHelpers';
import TaskApprovalDetailPage from './TaskApprovalDetailPage';

test('an interrupted opinion is shown once and then removed if the task no longer waits for its user', async () => {
  const item: tasks.ApprovalTask = { id: 9201, subject: '图纸会审', state: 'ENDED', steps: [] };
  jest.spyOn(tasks, 'getTaskApprovalDetail').mockResolvedValue(item);
  const name = 'TaskApprovalDetailPage';
  const formData = { opinion: '请先核对标高', '(words)': ['opinion'] };
  await saveData({ pageData: { name }, navigationData: { item }, formData, submitKey: 'k1' });
  const navigation = { addListener: () => () => undefined, getState: () => ({ routes: [] }) } as never;
  // keptForm must equal the submitKey saved above. isRecover makes hasWaited start as true, so
  // this task without an own step counts as obsolete.
  const route = { key: 'task', name, params: { item, isRecover: true, keptForm: 'k1' } };
  const page = renderOverlays(undefined, <TaskApprovalDetailPage navigation={navigation} route={route} />);
  expect(await screen.findByText('图纸会审')).toBeTruthy();
  expect(await screen.findByText('请先核对标高')).toBeTruthy();
  page.unmount();
  expect(await loadData('k1')).toBeNull();
});
