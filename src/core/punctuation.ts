import { currentLanguage } from './i18n';

const isChinese = () => currentLanguage().startsWith('zh');

/** A label before its value. */
export const withColon = (label: string): string => (isChinese() ? `${label}：` : `${label}: `);

/** Joins words that are written without a space in Chinese, such as "超期整改". */
export const joinWords = (...words: string[]): string => words.filter(Boolean).join(isChinese() ? '' : ' ');

/** An addition after a name. */
export const inBrackets = (text: string | number): string => (isChinese() ? `（${text}）` : ` (${text})`);

/**
 * Replaces a decimal comma or a Chinese full stop by a point, since many keyboards offer no point. A comma that may
 * separate thousands is kept: 1,000 must not become 1. Pass a whole text, not one that is still being typed.
 */
export const withPoint = (text: string): string => {
  const plain = text.normalize('NFKC').replace('。', '.').trim();
  return /^[1-9]\d{0,2},\d{3}$/.test(plain) ? plain : plain.replace(/^(\d*),(\d+)$/, '$1.$2');
};
