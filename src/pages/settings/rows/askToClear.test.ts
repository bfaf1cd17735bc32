/*
 * Puts the same question twice, with only the offline mode changed in between, while spies stand
 * in for the dialog and the toast.
 */
import '#/transport/testing/localServer';
import { storage } from '#/core/session';
import { setOfflineModal } from '#/transport/network/connection';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { askToClear } from './askToClear';

test('data cannot be cleared while it is in use offline', async () => {
  storage.saveLastTenant('101');
  storage.saveProject(2001, '');
  const ask = jest.spyOn(ActionModal, 'alertConfirm').mockImplementation();
  const tell = jest.spyOn(Toast, 'info').mockImplementation();
  setOfflineModal(true);
  await askToClear('是否退出并清空所有本地用户数据？', '退出', () => undefined);
  // Comparing both lists at once shows that the message came instead of the question, not in
  // addition to it.
  expect([ask.mock.calls, tell.mock.calls]).toEqual([[], [['离线模式不支持清理']]]);
  setOfflineModal(false);
  await askToClear('是否退出并清空所有本地用户数据？', '退出', () => undefined);
  // The spy has counted since the start, so one call belongs to the second attempt.
  expect(ask).toHaveBeenCalledTimes(1);
});
