/*
 * Wraps the expo-video player: the paused prop drives playback, and the player's events are passed
 * on as onEnd and onError.
 */
import { useEvent, useEventListener } from 'expo';
import { useVideoPlayer, VideoView, type VideoViewProps } from 'expo-video';
import { type ComponentType, useEffect } from 'react';
import type { PlayerProps } from '../internal/media/playerProps';

/** The package's web types are too narrow for its own native players. */
const Screen = VideoView as unknown as ComponentType<VideoViewProps>;

/** Plays a video, scaled to fit. */
export function VideoPlayer({ source, paused = false, controls = true, style, ...on }: PlayerProps) {
  const player = useVideoPlayer(source);
  const { status, error } = useEvent(player, 'statusChange', { status: player.status });
  useEventListener(player, 'playToEnd', () => {
    // Rewinds and waits, so that the next play starts from the beginning.
    player.pause();
    player.currentTime = 0;
    on.onEnd?.();
  });
  // Also runs for a new player, which would otherwise not start by itself.
  useEffect(() => {
    if (paused) player.pause();
    else player.play();
  }, [player, paused]);
  // An error without a message becomes an empty text, which is still reported; only undefined
  // means no error.
  const failure = status === 'error' ? (error?.message ?? '') : undefined;
  const { onError } = on;
  useEffect(() => {
    if (failure !== undefined) onError?.(failure);
  }, [failure, onError]);
  return <Screen player={player} nativeControls={controls} contentFit="contain" allowsPictureInPicture style={style} />;
}
