import { t } from '#/core/i18n';
import { Unavailable } from '../unavailable';
import { drawPreview } from './media/browserCamera';
import { makeCanvas } from './media/canvas';

type Picture = CanvasImageSource & { width: number; height: number };

/** At this size a QR code held up to the camera is still readable, and it is found several times as fast. */
const PREVIEW_SIDE = 480;
const PAUSE = 120;

/** The reader is loaded when the first scan needs it. */
const loadReader = async () => (await import('jsqr')).default;
type Reader = Awaited<ReturnType<typeof loadReader>>;

const shrink = (picture: Picture, longestSide: number) => {
  const scale = Math.min(1, longestSide / Math.max(picture.width, picture.height));
  const { canvas, pen } = makeCanvas(picture.width * scale, picture.height * scale);
  pen.drawImage(picture, 0, 0, canvas.width, canvas.height);
  return canvas;
};

const textOn = (canvas: HTMLCanvasElement, read: Reader): string | undefined => {
  const { width, height } = canvas;
  const pixels = canvas.getContext('2d')?.getImageData(0, 0, width, height);
  return pixels && read(pixels.data, width, height)?.data;
};

/** Returns the text of the QR code in a picture. In some large photos a code is found only after scaling them down. */
export const readCode = async (picture: Picture): Promise<string | undefined> => {
  const read = await loadReader();
  for (const longestSide of [1600, 800, 400]) {
    const text = textOn(shrink(picture, longestSide), read);
    if (text) return text;
  }
};

/** Looks for QR codes in a running video until the returned function is called. */
export const watchForCodes = (
  videoOf: () => HTMLVideoElement | null,
  onCode: (text: string) => void,
  onProblem: (error: Error) => void,
): (() => void) => {
  let timer: ReturnType<typeof setTimeout>;
  let isWatching = true;
  loadReader().then(
    (read) => {
      const look = () => {
        if (!isWatching) return;
        const video = videoOf();
        const isRunning = video && !video.paused && video.videoWidth > 0;
        const text = isRunning && textOn(drawPreview(video, PREVIEW_SIDE, false), read);
        if (text) onCode(text);
        timer = setTimeout(look, PAUSE);
      };
      look();
    },
    () => isWatching && onProblem(new Unavailable(t('无法识别二维码，请检查网络后重试。'))),
  );
  return () => {
    isWatching = false;
    clearTimeout(timer);
  };
};
