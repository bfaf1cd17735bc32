import type { Page } from '@playwright/test';

/** A video of one second, which the browser itself records. */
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
    const video = await recorded;
    clearInterval(paint);
    const player = document.createElement('video');
    player.src = URL.createObjectURL(video);
    await new Promise((done) => {
      player.onloadedmetadata = done;
      player.onerror = done;
    });
    return player.duration > 0.2 ? [...new Uint8Array(await video.arrayBuffer())] : [];
  });
  // On a busy machine, the video may have no frames or only one, so it is recorded again.
  return content.length ? Buffer.from(content) : recordVideo(page);
};
