import { type CSSProperties, useEffect, useRef } from 'react';
import { View } from 'react-native';
import type { PlayerProps } from '../internal/media/playerProps';

/** Plays a video, scaled to fit. */
export function VideoPlayer({ source, paused = false, controls = true, style, onEnd, onError }: PlayerProps) {
  const player = useRef<HTMLVideoElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new source has to be started again
  useEffect(() => {
    if (paused) player.current?.pause();
    // Browsers refuse to play without a tap of the user, who can then use the controls.
    else player.current?.play().catch((error) => console.debug('The video waits', String(error)));
  }, [paused, source]);
  return (
    <View style={style}>
      {/* biome-ignore lint/a11y/useMediaCaption: videos from building sites have no captions */}
      <video
        ref={player}
        src={source}
        controls={controls}
        playsInline
        style={whole}
        onEnded={({ currentTarget }) => {
          currentTarget.currentTime = 0;
          onEnd?.();
        }}
        onError={({ currentTarget }) => onError?.(currentTarget.error?.message ?? '')}
      />
    </View>
  );
}

const whole: CSSProperties = { width: '100%', height: '100%', objectFit: 'contain' };
