import {
  GlobalWorkerOptions,
  getDocument,
  type PDFDocumentProxy,
  RenderingCancelledException,
  type RenderTask,
} from 'pdfjs-dist';
import { root, show } from './given';

const base = `${new URL(document.baseURI).origin}/viewers`;

/** The page runs in a sandbox, so its workers must be created from a blob and cannot be modules. */
const startWorker = async (): Promise<void> => {
  const script = await (await fetch(`${base}/pdfWorker.js`)).blob();
  GlobalWorkerOptions.workerPort = new Worker(URL.createObjectURL(script));
};

/** Maximum number of pixels that browsers can render for one page. */
const mostPixels = 16_000_000;

/** Pixels that all rendered pages may use together for a higher resolution than the window needs. */
const sparePixels = 24_000_000;

/** Pixels per point at which small text on a large plan is readable after zooming in. */
const legible = 1.4;

/** Each page of a PDF may have its own size and orientation. */
const shapeOf = async (file: PDFDocumentProxy, number: number): Promise<string> => {
  const { width, height } = (await file.getPage(number)).getViewport({ scale: 1 });
  return `${width} / ${height}`;
};

/** The rendering tasks by page. A canvas can run only one, and a page may leave the screen and return during it. */
const drawings = new Map<HTMLCanvasElement, RenderTask | undefined>();

const drop = (canvas: HTMLCanvasElement): void => {
  drawings.get(canvas)?.cancel();
  drawings.delete(canvas);
  canvas.width = 0;
};

const draw = async (file: PDFDocumentProxy, canvas: HTMLCanvasElement): Promise<void> => {
  drawings.set(canvas, undefined);
  const page = await file.getPage(Number(canvas.dataset.page));
  if (!drawings.has(canvas)) return;
  const plain = page.getViewport({ scale: 1 });
  const wanted = (canvas.clientWidth * Math.min(devicePixelRatio * 1.5, 4)) / plain.width;
  const scaleFor = (pixels: number) => Math.sqrt(pixels / (plain.width * plain.height));
  const fine = Math.min(legible, scaleFor(sparePixels / drawings.size));
  const scale = Math.min(Math.max(wanted, fine), scaleFor(mostPixels));
  const viewport = page.getViewport({ scale });
  Object.assign(canvas, { width: viewport.width, height: viewport.height });
  const drawing = page.render({ canvas, viewport });
  drawings.set(canvas, drawing);
  await drawing.promise;
};

/** Renders pages near the screen and clears all others, so that long documents need little memory. */
const follow = (file: PDFDocumentProxy): IntersectionObserver =>
  new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting } of entries) {
        const canvas = target as HTMLCanvasElement;
        drop(canvas);
        if (isIntersecting) {
          draw(file, canvas).catch((error) => {
            if (!(error instanceof RenderingCancelledException)) console.error('A page cannot be shown', error);
          });
        }
      }
    },
    { rootMargin: '150%' },
  );

void show(async (data) => {
  await startWorker();
  const file = await getDocument({
    data,
    cMapUrl: `${base}/cmaps/`,
    standardFontDataUrl: `${base}/standard_fonts/`,
    wasmUrl: `${base}/wasm/`,
  }).promise;
  let shape = await shapeOf(file, 1);
  const observer = follow(file);
  for (let number = 1; number <= file.numPages; number++) {
    const canvas = document.createElement('canvas');
    canvas.dataset.page = String(number);
    canvas.setAttribute('role', 'img');
    canvas.setAttribute('aria-label', `第 ${number} 页，共 ${file.numPages} 页`);
    // If a page is damaged, show the others anyway.
    shape = await shapeOf(file, number).catch(() => shape);
    canvas.style.aspectRatio = shape;
    root.append(canvas);
    observer.observe(canvas);
  }
});
