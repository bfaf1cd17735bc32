import { pinyin } from 'pinyin-pro';

/** A text as it is spoken, in small letters without tones; what isn't Chinese stays. */
export const toPinYin = (text: string): string =>
  pinyin(text, { toneType: 'none', nonZh: 'consecutive' }).toLowerCase();
