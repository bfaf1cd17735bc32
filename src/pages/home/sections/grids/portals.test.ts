/*
 * Runs `enterProject` for a user whose only organisation is a company, so that the search for a
 * project finds nothing.
 */
import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import * as session from '#/services/session/endSession';
import { Toast } from '#/widgets/overlay/Toast';
import { enterProject } from './portals';

// `setOfflineState(true)` stands for a reachable server here: the session stays after `false` and
// ends after `true`.
test('a user without a project is asked to log in again, but not offline, where that is impossible', async () => {
  const endSession = jest.spyOn(session, 'endSession').mockResolvedValue();
  storage.saveLastTenant('101');
  storage.orgData = { 101: [{ id: '1', type: 'COMPANY', name: '示例建设集团' }] };
  storage.setOfflineState(false);
  await enterProject({});
  expect(endSession).not.toHaveBeenCalled();
  storage.setOfflineState(true);
  await enterProject({});
  expect(endSession).toHaveBeenCalled();
  Toast.hide();
});
