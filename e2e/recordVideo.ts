import type { Page } from '@playwright/test';

/** A second of moving picture, recorded by the browser itself. */
export const recordVideo = async (page: Page): Promise<Buffer> => {
  const content = await page.evaluate(async () => {
    const canvas = document.createElement('canvas');
    const pen = canvas.getContext('2d');
    const paint = setInterval(() => {
      if (pen) pen.fillStyle = `hsl(${performance.now() % 360}, 70%, 50%)`;
      pen?.fillRect(0, 0, canvas.width, canvas.height);
    }, 40);
    const recorder = new MediaRecorder(canvas.captureStream(25), { mimeType: 'video/mp4' });
    const recorded = new Promise<Blob>((done) => {
      recorder.ondataavailable = ({ data }) => done(data);
    });
    recorder.start();
    setTimeout(() => recorder.stop(), 1000);
    const bytes = new Uint8Array(await (await recorded).arrayBuffer());
    clearInterval(paint);
    return [...bytes];
  });
  // A busy machine may not have painted a single picture by then.
  return content.length ? Buffer.from(content) : recordVideo(page);
};
