import { pptxToHtml } from '@jvmr/pptx-to-html';
import { root, show } from './given';

void show(async (content) => {
  const width = Math.min(root.clientWidth, 960);
  const slides = await pptxToHtml(content, { width, height: Math.round((width * 9) / 16), scaleToFit: true });
  for (const html of slides) {
    const slide = document.createElement('section');
    slide.innerHTML = html;
    root.append(slide);
  }
});
