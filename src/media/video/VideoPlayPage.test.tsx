/*
 * Checks how VideoPlayPage turns taps and the end of a video into the player's `paused` property,
 * using a mock player that records its latest properties.
 */
import '#/transport/testing/localServer';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { VideoPlayer } from '#/platform/media/VideoPlayer';
import VideoPlayPage from './VideoPlayPage';

// On "web" the page passes no tap handler, so the test needs a phone's platform name.
jest.mock('#/platform/client', () => ({ ...jest.requireActual('#/platform/client'), platformName: 'android' }));
jest.mock('#/platform/media/VideoPlayer');

test('on phones, a tap pauses a video and resumes it, also after its end', async () => {
  let player: Parameters<typeof VideoPlayer>[0] = { source: '' };
  jest.mocked(VideoPlayer).mockImplementation((props) => {
    player = props;
    return <Text>video</Text>;
  });
  const route = { params: { videoUrl: { uri: 'http://files.example/1.mp4' } } };
  render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <VideoPlayPage {...({ navigation: {}, route } as unknown as Parameters<typeof VideoPlayPage>[0])} />
    </SafeAreaInsetsContext>,
  );
  const video = await screen.findByText('video');
  const tap = () => {
    fireEvent.press(video);
    return player.paused;
  };
  // Array elements are evaluated from left to right, so this reads the initial state, then the
  // state after each tap.
  expect([player.paused, tap(), tap()]).toEqual([false, true, false]);
  // The end sets `paused` to true, so the next tap gives false and plays again. Without that step,
  // the tap would pause.
  act(() => player.onEnd?.());
  expect(tap()).toBe(false);
});
