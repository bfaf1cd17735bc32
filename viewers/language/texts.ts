import { fillText, type TextValues } from '#/core/fillText';

/** Set by `start.ts`. */
export interface Speech {
  /** Translations by their Chinese text. Without them the page is Chinese. */
  words?: Record<string, string>;
}

/** Returns a text in the client's language, looked up by its Chinese source text. */
export const t = (text: string, values: TextValues = {}): string => {
  const { words = {} } = globalThis as Speech;
  const one = values.count === 1 ? words[`${text}_one`] : undefined;
  return fillText(one ?? words[text] ?? text, values);
};

/** Formats a number with the language's decimal separator. */
export const decimal = (value: number, digits: number): string => {
  const { words } = globalThis as Speech;
  // Chinese uses a point. `toLocaleString` is too slow on some phones to be called while a model loads.
  const [, sign = '.'] = words ? (1.5).toLocaleString(document.documentElement.lang) : '';
  return value.toFixed(digits).replace('.', sign);
};
