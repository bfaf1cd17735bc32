/*
 * Runs the hook against mocked media and meeting services, while MeetingRoom itself is not mocked.
 * The test enters a room, delivers a signal that closes it, and then enters again with retry().
 */
import '#/platform/testing/browserStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { openMedia, switchToLoudspeaker } from '#/platform/media/webRtc';
import { enterMeeting, getMembers, getSignals, type Signal, sendSignal } from '#/services/meetings';
import { chooseRoom } from './chosenRoom';
import { useMeeting } from './useMeeting';

jest.mock('#/platform/media/webRtc');
jest.mock('#/services/meetings');

test('a user who is removed from a meeting is no longer filmed, and can enter it again', async () => {
  // Holds the tracks that were opened and not stopped yet, so its size tells whether the user is
  // still being filmed.
  const live = new Set<object>();
  const track = (kind: string) => {
    const one = { kind, enabled: true, stop: () => void live.delete(one) };
    live.add(one);
    return one;
  };
  jest.mocked(openMedia).mockImplementation(async () => {
    const tracks = [track('audio'), track('video')];
    return { getTracks: () => tracks } as unknown as MediaStream;
  });
  jest.mocked(switchToLoudspeaker).mockReturnValue(() => undefined);
  jest.mocked(enterMeeting).mockResolvedValue({ members: [] });
  jest.mocked(getMembers).mockResolvedValue([]);
  jest.mocked(sendSignal).mockResolvedValue({});
  // Each request for signals stays open until the test calls its resolver, so the test decides
  // when news arrives.
  const waiting: ((news: Signal[]) => void)[] = [];
  jest.mocked(getSignals).mockImplementation(() => new Promise((tell) => void waiting.push(tell)));

  // Without this choice the hook would wait for the user's consent and joined would stay false.
  chooseRoom('r1');
  const onKicked = jest.fn();
  const options = { roomId: 'r1', wish: { camera: 'back', microphone: true }, isHeard: true } as const;
  const { result } = await renderHook(() => useMeeting({ ...options, onKicked, onRefused: jest.fn() }));
  await waitFor(() => expect(result.current.joined).toBe(true));
  expect(live.size).toBe(2);

  // Answers the first open request for signals.
  await act(async () => waiting[0]?.([{ n: 1, data: { kind: 'closed' } }]));
  expect(onKicked).toHaveBeenCalledTimes(1);
  expect(live.size).toBe(0);
  expect(result.current).toMatchObject({ joined: false, media: undefined });

  // The room need not be chosen again, because the hook still knows that the visit is wanted. Two
  // new tracks are opened for it.
  await act(async () => result.current.retry());
  await waitFor(() => expect(result.current.joined).toBe(true));
  expect(live.size).toBe(2);
});
