/*
 * Plays a browser camera's stream in a video element and gives the parent the same handle as on
 * phones. One effect opens the camera and closes it when the side, the purpose or the page
 * changes; another looks for codes in the same element. Photos are drawn from the paused element
 * onto a canvas, while recordings read the stream directly. Both are stored as files and returned
 * by path.
 */
import { useEffect, useImperativeHandle, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useLatest } from '#/platform/useLatest';
import { watchForCodes } from '../internal/codes';
import { drawPreview, hasPicture, type OpenCamera, openCamera, recorder } from '../internal/media/browserCamera';
import { type CameraProps, cameraProblems } from '../internal/media/camera';
import { storeCanvas } from '../internal/media/canvas';
import { replaceFile } from '../internal/storage/privateFiles';
import { folders } from '../storage/files';
import { Unavailable } from '../unavailable';

export type { Camera, CameraProps, CameraSide, Photo } from '../internal/media/camera';

/** Shows the live picture of a camera and takes photos and videos. */
export function CameraView({
  ref,
  side,
  torch,
  takes,
  isMuted = false,
  isSmall = false,
  onReady,
  onCode,
  onProblem,
  style,
}: CameraProps) {
  const screen = useRef<HTMLVideoElement>(null);
  const camera = useRef<OpenCamera | null>(null);
  const recording = useRef<MediaRecorder | null>(null);
  // The effects call the parent through this, so new callback functions do not reopen the camera.
  const latest = useLatest({ onReady, onCode, onProblem });
  // Only whether codes are wanted matters to the effect; a new onCode function does not restart
  // the search.
  const readsCodes = !!onCode;
  useEffect(() => {
    if (!readsCodes) return;
    return watchForCodes(
      () => screen.current,
      (text) => latest.current.onCode?.(text),
      (error) => latest.current.onProblem(error),
    );
  }, [readsCodes]);

  useEffect(() => {
    let shown = true;
    const opening = openCamera(side, takes !== 'photos', () => shown && latest.current.onProblem(lost()));
    opening
      .then(async (opened) => {
        const video = screen.current;
        // If the view has gone meanwhile, the stream is not shown; the cleanup below closes it.
        if (!shown || !video) return;
        camera.current = opened;
        video.srcObject = opened.stream;
        await video.play();
        if (shown) latest.current.onReady();
      })
      .catch((error: Error) => shown && latest.current.onProblem(error));
    return () => {
      shown = false;
      // From here on, takePhoto and record report a lost camera instead of using a stream that is
      // being closed.
      camera.current = null;
      // If the camera failed to open, the error was already reported and there is nothing to close.
      opening.then(({ close }) => close()).catch(() => undefined);
    };
  }, [side, takes]);

  useEffect(() => camera.current?.light(torch), [torch]);

  useImperativeHandle(ref, () => ({
    async takePhoto(shorterSide) {
      const video = screen.current;
      if (!video || !camera.current) throw lost();
      // Freezes the frame that is about to be drawn, so the user sees what was taken until resume.
      video.pause();
      // The CSS transform mirrors only the display, not the frames, so drawPreview is told about
      // the front camera.
      const canvas = drawPreview(video, shorterSide, side === 'front');
      return { path: await storeCanvas(canvas, 'jpg'), width: canvas.width, height: canvas.height };
    },
    async record({ maxBytes }) {
      if (!camera.current) throw lost();
      // A disabled track stays in the stream but delivers silence.
      for (const track of camera.current.stream.getAudioTracks()) track.enabled = !isMuted;
      const { machine, video } = recorder(camera.current.stream, maxBytes, isSmall);
      // Kept while the recording runs, so that stop can reach it; without a recording, stop does
      // nothing.
      recording.current = machine;
      const content = await video;
      recording.current = null;
      // An empty recording counts as no video, whereas content without a picture is an error.
      if (!content.size) return null;
      if (!(await hasPicture(content))) throw new Error('录像失败');
      // The ending follows the type the browser recorded: "video/mp4;codecs=avc1" gives mp4, and a
      // type without "mp4" gives webm.
      const path = `${folders.temp}/${Date.now()}.${content.type.includes('mp4') ? 'mp4' : 'webm'}`;
      await replaceFile(path, (file) => file.write(content));
      return path;
    },
    stop: () => recording.current?.stop(),
    resume: () => void screen.current?.play(),
  }));

  return (
    <View style={[styles.place, style]}>
      <video ref={screen} muted playsInline style={{ ...picture, transform: side === 'front' ? 'scaleX(-1)' : '' }} />
    </View>
  );
}

const lost = () => new Unavailable(cameraProblems.lost);

const picture = { width: '100%', height: '100%', objectFit: 'cover' } as const;

const styles = StyleSheet.create({ place: { overflow: 'hidden' } });
