/*
 * Confirms the logout on a shared device and expects the login page although the clearing never
 * ends.
 */
import '#/platform/testing/browserStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { storage } from '#/core/session';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { CleanStorageItemView } from './logoutViews';

// This promise never settles, so a logout that waited for the clearing would run into the timeout
// below.
jest.mock('./localData', () => ({ clearLocalData: () => new Promise(() => undefined) }));

test('clearing a shared device logs the user out, even if a download delays the clearing', async () => {
  storage.saveLoginToken('token', '9001');
  // Answers the question at once by pressing the confirming button, which is the fourth argument.
  jest.spyOn(ActionModal, 'alertConfirm').mockImplementation((_question, _note, _cancel, leave) => leave?.onPress?.());
  const toLogin = jest.spyOn(storage, 'gotoLogin').mockImplementation();
  render(<CleanStorageItemView navigation={undefined as any} />);
  fireEvent.press(screen.getByText('退出登录'));
  await waitFor(() => expect(toLogin).toHaveBeenCalled(), { timeout: 10_000 });
  expect(storage.isLogin()).toBe(false);
});
