import { fillText, type TextValues } from '#/core/fillText';

/** What `start.ts` has found for the page. */
export interface Speech {
  /** By the Chinese text; without them the page speaks Chinese. */
  words?: Record<string, string>;
}

/** A text of the page in the client's language, looked up by its Chinese source text. */
export const t = (text: string, values: TextValues = {}): string => {
  const { words = {} } = globalThis as Speech;
  const one = values.count === 1 ? words[`${text}_one`] : undefined;
  return fillText(one ?? words[text] ?? text, values);
};

/** A number with as many decimals, after the sign that the language has for them. */
export const decimal = (value: number, digits: number): string => {
  const { words } = globalThis as Speech;
  // Chinese has a point. Asking for the sign takes a slow phone longer than all else while a model loads.
  const [, sign = '.'] = words ? (1.5).toLocaleString(document.documentElement.lang) : '';
  return value.toFixed(digits).replace('.', sign);
};
