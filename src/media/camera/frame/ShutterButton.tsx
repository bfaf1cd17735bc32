/*
 * Combines a photo and a video trigger in one button. A long press starts an interval that
 * measures the time since the start and moves the ring. Letting go and reaching the limit both run
 * the same release step, which stops the interval, resets the display and tells the parent. The
 * parent must therefore expect onPressOut after a plain tap too, and again when the finger is
 * lifted after the limit.
 */
import { useEffect, useRef, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { useLatest } from '#/platform/useLatest';
import { CircleProgressView } from '#/widgets/progress/CircleProgressView';

interface Props {
  onlyPhotoMode?: boolean;
  onlyVideoMode?: boolean;
  onPress?: () => void;
  onLongPress?: () => void;
  /** Called at each release, and when the time is over. */
  onPressOut?: () => void;
  size?: number;
  radius?: number;
  /** Longest recording in seconds. */
  duration?: number;
  locking?: boolean;
}

/**
 * Milliseconds between updates of the ring. The limit is checked only then, so a recording can
 * overrun it by about one step.
 */
const STEP = 200;

/** A tap takes a photo, a long press records a video. The ring shows how much of the time has passed. */
export function ShutterButton({ size = 80, radius = 50, duration = 30, locking = false, ...props }: Props) {
  const { onlyPhotoMode, onlyVideoMode, onPress, onLongPress, onPressOut } = props;
  const [pressed, setPressed] = useState(false);
  const [progress, setProgress] = useState(0);
  const timer = useRef<ReturnType<typeof setInterval> | undefined>(undefined);
  // Ends a running interval if the button disappears during a recording.
  useEffect(() => () => clearInterval(timer.current), []);

  // The interval keeps the release of an earlier render, so the current onPressOut is read through
  // this ref.
  const latest = useLatest(onPressOut);
  const release = () => {
    clearInterval(timer.current);
    setProgress(0);
    setPressed(false);
    latest.current?.();
  };
  const hold = () => {
    const start = Date.now();
    timer.current = setInterval(() => {
      // Percent of the limit, taken from the clock so that late ticks add no error: after 15 s of
      // 30, 15000 / 10 / 30 = 50.
      const done = (Date.now() - start) / 10 / duration;
      if (done >= 100) release();
      else setProgress(done);
    }, STEP);
    onLongPress?.();
  };

  // With size 80 this is 44, so the button is 88 wide and leaves 4 on each side of the circle for
  // the ring.
  const ring = size / 2 + 4;
  const inner = pressed ? size / 2 : size - 12;
  return (
    <Pressable
      role="button"
      aria-label={onlyVideoMode ? t('录像') : t('拍照')}
      disabled={locking}
      onPressIn={() => setPressed(true)}
      onPress={onlyVideoMode ? undefined : onPress}
      onLongPress={onlyPhotoMode ? undefined : hold}
      onPressOut={release}
      // Keeps recording if the thumb slips off the button.
      pressRetentionOffset={1000}
      style={[{ width: 2 * ring, height: 2 * ring }, locking && styles.faint]}
    >
      {progress > 0 && (
        <CircleProgressView
          progress={progress}
          totalNum={100}
          raduis={ring}
          progressWidth={7}
          baseProgressWidth={7}
          progressColor="#00C35F"
          progressBaseColor="rgba(114, 114, 114, 1)"
        />
      )}
      <View
        style={[styles.circle, { borderWidth: progress > 0 ? 0 : 4, borderRadius: radius, width: size, height: size }]}
      >
        <View
          style={[styles.disc, { width: inner, height: inner, borderRadius: inner / 2 }, pressed && styles.faint]}
        />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  circle: {
    position: 'absolute',
    left: 4,
    top: 4,
    alignItems: 'center',
    justifyContent: 'center',
    borderColor: color.white,
  },
  disc: { backgroundColor: color.white },
  faint: { opacity: 0.5 },
});
