/*
 * Checks that leaving the scanner reports one cancel and that a code delivered afterwards has no
 * effect. The mocked `Scanner` hands its `onRead` to the test, which calls it after the unmount,
 * as a late photo would.
 */
import '#/platform/testing/browserStorage';
import { act, render, waitFor } from '@testing-library/react-native';
import type { Reading } from './reading';
import { QrScanAndTakePicturePage } from './ScanPage';

let read: ((reading: Reading) => void) | undefined;

jest.mock('./Scanner', () => ({
  Scanner: ({ onRead }: { onRead: typeof read }) => {
    read = onRead;
    return null;
  },
}));
jest.mock('#/widgets/header/useNoSwipeBack', () => ({ useNoSwipeBack: () => undefined }));
// Granted at once, because the page renders `Scanner` only with permission.
jest.mock('#/platform/device/permissions', () => ({ request: async () => true }));

test('a user who leaves while the code is being photographed stays on the page below, and nothing opens', async () => {
  const [scanCallback, cancelCallback, dispatch] = [jest.fn(), jest.fn(), jest.fn()];
  const route = { key: 'scan', params: { scanCallback, cancelCallback } };
  const page = await render(<QrScanAndTakePicturePage navigation={{ dispatch } as never} route={route as never} />);
  // The permission arrives asynchronously, so `read` is set only after a further render.
  await waitFor(() => expect(read).toBeDefined());
  await page.unmount();
  await act(async () => read?.({ data: '/fixpoint?projectId=2001&pointId=8101', type: 'qr' }));
  expect(cancelCallback).toHaveBeenCalledTimes(1);
  expect(scanCallback).not.toHaveBeenCalled();
  expect(dispatch).not.toHaveBeenCalled();
});
