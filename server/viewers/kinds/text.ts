import { root, show } from './given';

/** Older programs on site computers still write Chinese in GBK. */
const decode = (content: ArrayBuffer): string => {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(content);
  } catch {
    return new TextDecoder('gbk').decode(content);
  }
};

void show((content) => {
  const text = document.createElement('pre');
  text.textContent = decode(content);
  root.append(text);
});
