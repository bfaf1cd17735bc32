import { pptxToHtml } from '@jvmr/pptx-to-html';
import { strFromU8, unzipSync } from 'fflate';
import { root, show } from './given';

/** Ratio of height to width, which differs between presentations. */
const shapeOf = (content: ArrayBuffer): number => {
  const name = 'ppt/presentation.xml';
  const { [name]: record } = unzipSync(new Uint8Array(content), { filter: (file) => file.name === name });
  const [size = ''] = /<p:sldSz[^>]*>/.exec(record ? strFromU8(record) : '') ?? [];
  const side = (letter: string) => Number(new RegExp(` c${letter}="(\\d+)"`).exec(size)?.[1]);
  return side('y') / side('x') || 9 / 16;
};

/**
 * The library copies some texts of a presentation into its HTML unescaped. It creates none of these elements itself,
 * and all of them can load or link other pages.
 */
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
