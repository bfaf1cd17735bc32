/*
 * Checks that saving from the full-screen page uses the address looked up for `objectId`, and not
 * the one stored in the record. The lookup and the album are mocked, so the test presses the
 * button and reads the address that reaches the album.
 */
import '#/platform/testing/browserStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { EditionConfig } from '#/core/edition';
import { saveToAlbum } from '#/platform/media/album';
import { getBimFileUrl2 } from '#/transport/uploads/addresses';
import BigImageViewPage from './BigImageViewPage';

jest.mock('#/platform/media/album');
jest.mock('#/transport/uploads/addresses');
jest.mock('#/widgets/media/MediaPager', () => ({ MediaPager: () => null }));

test('a photo whose address in the record has expired is saved from its present one', async () => {
  // With the watermark switched on, the page shows a toast and saves nothing.
  jest.spyOn(EditionConfig, 'hasAppWatermark').mockReturnValue(false);
  jest.mocked(getBimFileUrl2).mockResolvedValue('https://files.example/fresh.jpg');
  const params = { media: [{ photo: 'https://files.example/expired.jpg', objectId: 'ob-1' }] };
  render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <BigImageViewPage {...({ navigation: {}, route: { params } } as Parameters<typeof BigImageViewPage>[0])} />
    </SafeAreaInsetsContext>,
  );
  fireEvent.press(screen.getByLabelText('保存到相册'), { preventDefault: () => undefined });
  // The press returns before the address has been looked up, so the call to the album has to be
  // awaited.
  await waitFor(() => expect(saveToAlbum).toHaveBeenLastCalledWith('https://files.example/fresh.jpg', undefined));
});
