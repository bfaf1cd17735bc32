/*
 * Takes jobs from compositorSlot into a queue and renders the first one outside the screen, with
 * the mark lying over the photo. Once both images have loaded, the view is captured, the job gets
 * the file's address and the next job is rendered. A failed image or capture rejects only its own
 * job; closing the view rejects all that remain.
 */
import { useEffect, useRef, useState } from 'react';
import { Image, PixelRatio, StyleSheet, View } from 'react-native';
import { captureRef } from 'react-native-view-shot';
import { t } from '#/core/i18n';
import { useLatest } from '#/platform/useLatest';
import type { Size } from '../internal/media/markPlace';
import { type CompositorJob, compositorSlot } from '../internal/media/pictureJobs';
import { Unavailable } from '../unavailable';

/** Renders the pictures for `combineImage`, one after another. Pages that call it have to mount this hidden view. */
export function PhotoCompositor() {
  const [jobs, setJobs] = useState<CompositorJob[]>([]);
  const view = useRef<View>(null);
  const loaded = useRef(0);
  useEffect(() => compositorSlot.hold((job) => setJobs((waiting) => [...waiting, job])), []);

  // The cleanup runs with the values of the first render, so it needs this to see the jobs that
  // are open at the end.
  const open = useLatest(jobs);
  // No other view takes over the remaining jobs, so reject them.
  useEffect(
    () => () => {
      for (const { fail } of open.current) fail(new Unavailable(t('图片处理失败')));
    },
    [],
  );

  const job = jobs[0];
  if (!job) return null;
  const { photo, mark, place } = job;
  const end = (answer: () => void) => {
    // The next job has to count its own two images from zero.
    loaded.current = 0;
    // Removes just this job and keeps those that joined the queue meanwhile.
    setJobs((waiting) => waiting.filter((other) => other !== job));
    answer();
  };
  const onLoad = () => {
    loaded.current += 1;
    // A capture after the first image would lack the photo or the mark.
    if (loaded.current < 2) return;
    // Without explicit sizes, which would be points on iOS and pixels on Android.
    captureRef(view, { format: 'jpg', quality: 0.9, useRenderInContext: true }).then(
      (uri) => end(() => job.done(uri)),
      (error) => end(() => job.fail(error)),
    );
  };
  const events = { onLoad, onError: () => end(() => job.fail(new Error(t('图片处理失败')))) };
  // Sizes come in pixels but styles use points. At a ratio of 3, a photo 3000 pixels wide is laid
  // out 1000 points wide, which covers 3000 pixels again.
  const points = (pixels: number) => pixels / PixelRatio.get();
  const sizeOf = ({ width, height }: Size) => ({ width: points(width), height: points(height) });
  const markStyle = { position: 'absolute', left: points(place.x), top: points(place.y), ...sizeOf(place) } as const;
  return (
    <View style={styles.outside} aria-hidden>
      <View ref={view} collapsable={false} style={sizeOf(photo)} key={photo.uri}>
        <Image source={{ uri: photo.uri }} style={sizeOf(photo)} fadeDuration={0} {...events} />
        <Image source={{ uri: mark }} style={markStyle} fadeDuration={0} {...events} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ outside: { position: 'absolute', left: -10_000, top: 0, pointerEvents: 'none' } });
