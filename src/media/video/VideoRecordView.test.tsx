import '#/platform/testing/browserStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { storage } from '#/core/session';
import { getBimFileUrlPreview } from '#/transport/uploads/addresses';
import { VideoRecordView } from './VideoRecordView';

jest.mock('#/transport/uploads/addresses');

test('a stored video plays from its present address, since the one in the record may have expired', async () => {
  jest.mocked(getBimFileUrlPreview).mockResolvedValue('https://files.example/fresh.mp4');
  const open = jest.spyOn(storage, 'pushNext').mockReturnValue(undefined);
  render(<VideoRecordView videos={[{ name: 'a.mp4', objectId: 'ob-1', url: 'https://files.example/expired.mp4' }]} />);
  fireEvent.press(screen.getByLabelText('播放视频'), { preventDefault: () => undefined });
  await waitFor(() => expect(open).toHaveBeenCalled());
  expect(Object(open.mock.lastCall?.[2]).videoUrl.uri).toMatch('fresh');
});
