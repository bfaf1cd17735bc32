import { currentLanguage } from './i18n';

const isChinese = () => currentLanguage().startsWith('zh');

/** A label before its value. */
export const withColon = (label: string): string => (isChinese() ? `${label}：` : `${label}: `);

/** Joins words that are written without a space in Chinese, such as "超期整改". */
export const joinWords = (...words: string[]): string => words.filter(Boolean).join(isChinese() ? '' : ' ');

/** An addition after a name. */
export const inBrackets = (text: string | number): string => (isChinese() ? `（${text}）` : ` (${text})`);
