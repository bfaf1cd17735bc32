import { GlobalWorkerOptions, getDocument, type PDFDocumentProxy } from 'pdfjs-dist';
import { root, show } from './given';

const base = `${new URL(document.baseURI).origin}/viewers`;

/** The page stands in a sandbox, whose workers have to come from the page itself and cannot be modules. */
const startWorker = async (): Promise<void> => {
  const script = await (await fetch(`${base}/pdfWorker.js`)).blob();
  GlobalWorkerOptions.workerPort = new Worker(URL.createObjectURL(script));
};

const draw = async (file: PDFDocumentProxy, number: number, canvas: HTMLCanvasElement): Promise<void> => {
  const page = await file.getPage(number);
  const plain = page.getViewport({ scale: 1 });
  const scale = (canvas.clientWidth * Math.min(devicePixelRatio * 1.5, 4)) / plain.width;
  const viewport = page.getViewport({ scale });
  Object.assign(canvas, { width: viewport.width, height: viewport.height });
  await page.render({ canvas, viewport }).promise;
};

/** Pages are drawn when they come near, and dropped when they are far, so that a thick paper stays light. */
const follow = (file: PDFDocumentProxy): IntersectionObserver =>
  new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting } of entries) {
        const canvas = target as HTMLCanvasElement;
        if (isIntersecting) draw(file, Number(canvas.dataset.page), canvas).catch((error) => console.error(error));
        else canvas.width = 0;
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
  const first = (await file.getPage(1)).getViewport({ scale: 1 });
  const observer = follow(file);
  for (let number = 1; number <= file.numPages; number++) {
    const canvas = document.createElement('canvas');
    canvas.dataset.page = String(number);
    canvas.setAttribute('role', 'img');
    canvas.setAttribute('aria-label', `第 ${number} 页，共 ${file.numPages} 页`);
    canvas.style.aspectRatio = `${first.width} / ${first.height}`;
    root.append(canvas);
    observer.observe(canvas);
  }
});
