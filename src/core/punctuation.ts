import { currentLanguage } from './i18n';

const isChinese = () => currentLanguage().startsWith('zh');

/** A label in front of what it names. */
export const withColon = (label: string): string => (isChinese() ? `${label}：` : `${label}: `);

/** Words that are one in Chinese, such as "超期整改". */
export const joinWords = (...words: string[]): string => words.filter(Boolean).join(isChinese() ? '' : ' ');

/** What is added behind a name. */
export const inBrackets = (text: string | number): string => (isChinese() ? `（${text}）` : ` (${text})`);
