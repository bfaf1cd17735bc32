/*
 * Checks two things about VideoRecordView: which address it opens for a stored video, and which
 * file it reports when two choices overlap. The modules for addresses and for choosing files are
 * mocked, so each test decides what they answer and, in the second case, when.
 */
import '#/platform/testing/browserStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { storage } from '#/core/session';
import { getBimFileUrlPreview } from '#/transport/uploads/addresses';
import { OverlayHost } from '#/widgets/overlay';
import { choose } from '../files/chooseFiles';
import { VideoRecordView } from './VideoRecordView';

jest.mock('#/platform/media/videoFrame', () => ({ videoFrame: async () => undefined }));
jest.mock('#/transport/uploads/addresses');
jest.mock('../files/chooseFiles');

test('a stored video plays from its present address, since the one in the record may have expired', async () => {
  jest.mocked(getBimFileUrlPreview).mockResolvedValue('https://files.example/fresh.mp4');
  // The spy keeps the player page from opening and records the parameters it would get.
  const open = jest.spyOn(storage, 'pushNext').mockReturnValue(undefined);
  render(<VideoRecordView videos={[{ name: 'a.mp4', objectId: 'ob-1', url: 'https://files.example/expired.mp4' }]} />);
  fireEvent.press(screen.getByLabelText('播放视频'), { preventDefault: () => undefined });
  await waitFor(() => expect(open).toHaveBeenCalled());
  expect(Object(open.mock.lastCall?.[2]).videoUrl.uri).toMatch('fresh');
});

// Both cases start the same two choices. The first lets them finish in the order in which they
// began, the second reverses it, so the outdated answer arrives last.
test.each([
  ['soon', (answers: (() => void)[]) => answers],
  ['later than the second one', (answers: (() => void)[]) => answers.reverse()],
])('if a slow phone has read the first chosen video %s, only the second one is sent', async (_when, inOrder) => {
  // Holds one function per choice, and calling it delivers the file. The key is the number of
  // choices begun before, so the first yields "k0.mp4" and the second "k1.mp4".
  const answers: (() => void)[] = [];
  jest.mocked(choose).mockImplementation(
    () =>
      new Promise((resolve) => {
        const randomKey = `k${answers.length}`;
        answers.push(() => resolve([{ name: `${randomKey}.mp4`, length: 3, randomKey }]));
      }),
  );
  const onChange = jest.fn();
  render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <VideoRecordView onChange={onChange} />
      <OverlayHost />
    </SafeAreaInsetsContext>,
  );
  // Both choices begin before either is answered, which creates the overlap.
  for (const _time of [1, 2]) {
    fireEvent.press(screen.getByLabelText('添加视频'), { preventDefault: () => undefined });
    fireEvent.press(screen.getByText('相册'), { preventDefault: () => undefined });
  }
  // Each answer gets its own `act`, so its updates are applied before the next one arrives.
  for (const answer of inOrder(answers)) await act(async () => answer());
  // toMatchObject also compares the length of an array, so a list that still held "k0.mp4" beside
  // "k1.mp4" would fail.
  expect(onChange.mock.lastCall?.[0]).toMatchObject([{ name: 'k1.mp4' }]);
});
