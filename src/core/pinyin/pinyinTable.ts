import { pinyin } from 'pinyin-pro';

/** The pronunciation of a text in lower case and without tones. Text that is not Chinese is kept. */
export const toPinYin = (text: string): string =>
  pinyin(text, { toneType: 'none', nonZh: 'consecutive' }).toLowerCase();
