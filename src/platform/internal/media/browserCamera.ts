import { t } from '#/core/i18n';
import { Unavailable } from '../../unavailable';
import { type CameraSide, cameraProblems, SMALL_VIDEO_BITS } from './camera';
import { makeCanvas } from './canvas';

export interface OpenCamera {
  stream: MediaStream;
  light(on: boolean): void;
  close(): void;
}

const problemOf = (error: unknown, what: 'refused' | 'silent'): Unavailable => {
  const problems: Record<string, string> = {
    NotAllowedError: cameraProblems[what],
    NotFoundError: cameraProblems.missing,
    NotReadableError: cameraProblems.busy,
    AbortError: cameraProblems.busy,
  };
  return new Unavailable(problems[(error as Error).name] ?? cameraProblems.unknown);
};

const ask = (wanted: MediaStreamConstraints, what: 'refused' | 'silent') =>
  navigator.mediaDevices.getUserMedia(wanted).catch((error) => {
    throw problemOf(error, what);
  });

const stopAll = (stream: MediaStream) => {
  for (const track of stream.getTracks()) track.stop();
};

const hasMicrophone = async () =>
  (await navigator.mediaDevices.enumerateDevices()).some(({ kind }) => kind === 'audioinput');

/** Opens the camera on one side, or the only one there is. `onLost` is called when it is unplugged or taken away. */
export const openCamera = async (side: CameraSide, sound: boolean, onLost: () => void): Promise<OpenCamera> => {
  if (!navigator.mediaDevices) throw new Unavailable(t('当前浏览器不支持拍照'));
  const facingMode = side === 'front' ? 'user' : 'environment';
  const stream = await ask({ video: { facingMode, width: { ideal: 1920 }, height: { ideal: 1080 } } }, 'refused');
  try {
    // Without a microphone, record the video without sound.
    if (sound && (await hasMicrophone())) {
      for (const track of (await ask({ audio: true }, 'silent')).getTracks()) stream.addTrack(track);
    }
  } catch (error) {
    stopAll(stream);
    throw error;
  }
  const [picture] = stream.getVideoTracks();
  picture?.addEventListener('ended', onLost);
  return {
    stream,
    light: (on) => {
      // Only phones have a torch, and TypeScript's DOM types lack it.
      const lamp = { advanced: [{ torch: on }] } as unknown as MediaTrackConstraints;
      picture?.applyConstraints(lamp).catch((error) => console.debug('The lamp stays as it is', error));
    },
    close: () => {
      picture?.removeEventListener('ended', onLost);
      stopAll(stream);
    },
  };
};

/** Draws the part of the video that the element shows: the middle, cropped to the element's shape. */
export const drawPreview = (video: HTMLVideoElement, shorterSide: number, mirrored: boolean): HTMLCanvasElement => {
  const { videoWidth, videoHeight } = video;
  const shown = video.getBoundingClientRect();
  const size = shorterSide / Math.min(shown.width, shown.height);
  const { canvas, pen } = makeCanvas(shown.width * size, shown.height * size);
  const scale = Math.max(canvas.width / videoWidth, canvas.height / videoHeight);
  pen.translate(canvas.width / 2, canvas.height / 2);
  pen.scale(mirrored ? -scale : scale, scale);
  pen.imageSmoothingQuality = 'high';
  pen.drawImage(video, -videoWidth / 2, -videoHeight / 2);
  return canvas;
};

/** On a slow machine a recording may contain only sound. */
export const hasPicture = (video: Blob): Promise<boolean> =>
  new Promise((answer) => {
    const player = Object.assign(document.createElement('video'), { muted: true, preload: 'metadata' });
    const end = (found: boolean) => {
      URL.revokeObjectURL(player.src);
      answer(found);
    };
    player.onloadedmetadata = () => end(player.videoWidth > 0);
    player.onerror = () => end(false);
    player.src = URL.createObjectURL(video);
  });

const types = ['video/mp4;codecs=avc1.42E01F,mp4a.40.2', 'video/mp4', 'video/webm'];

/** Records until the recorder is stopped or the video reaches its size limit. */
export const recorder = (stream: MediaStream, maxBytes = Number.POSITIVE_INFINITY, isSmall = false) => {
  const mimeType = types.find((type) => MediaRecorder.isTypeSupported(type));
  const machine = new MediaRecorder(stream, { mimeType, videoBitsPerSecond: isSmall ? SMALL_VIDEO_BITS : 8_000_000 });
  const parts: Blob[] = [];
  let size = 0;
  const video = new Promise<Blob>((resolve, reject) => {
    machine.ondataavailable = ({ data }) => {
      parts.push(data);
      size += data.size;
      // Stop while the next part still fits.
      if (size + 2 * data.size > maxBytes && machine.state === 'recording') machine.stop();
    };
    machine.onstop = () => resolve(new Blob(parts, { type: machine.mimeType }));
    machine.onerror = () => reject(new Error(t('录像失败')));
  });
  machine.start(500);
  return { machine, video };
};
