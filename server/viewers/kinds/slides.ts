import { pptxToHtml } from '@jvmr/pptx-to-html';
import { strFromU8, unzipSync } from 'fflate';
import { root, show } from './given';

/** Height of a slide by its width; each presentation has its own shape. */
const shapeOf = (content: ArrayBuffer): number => {
  const name = 'ppt/presentation.xml';
  const { [name]: record } = unzipSync(new Uint8Array(content), { filter: (file) => file.name === name });
  const [size = ''] = /<p:sldSz[^>]*>/.exec(record ? strFromU8(record) : '') ?? [];
  const side = (letter: string) => Number(new RegExp(` c${letter}="(\\d+)"`).exec(size)?.[1]);
  return side('y') / side('x') || 9 / 16;
};

/** The program puts some words of a presentation into its pages as they are. None of these is its own, and all lead elsewhere. */
const foreign = 'a, area, base, embed, form, iframe, link, meta, object';

void show(async (content) => {
  const width = Math.min(root.clientWidth, 960);
  const height = Math.round(width * shapeOf(content));
  for (const html of await pptxToHtml(content, { width, height, scaleToFit: true })) {
    const slide = document.createElement('section');
    slide.innerHTML = html;
    for (const element of slide.querySelectorAll(foreign)) element.remove();
    root.append(slide);
  }
});
