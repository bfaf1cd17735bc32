import { platformName } from '#/platform/client';

/** The keys for it: those that iPhones have for numbers lack the minus. */
export const numberKeys =
  platformName === 'ios' ? ({ keyboardType: 'numbers-and-punctuation' } as const) : ({ inputMode: 'decimal' } as const);

/**
 * What was typed into a field for numbers, as it is judged: with a point for whatever the keyboard has in its place.
 * Nothing stands for a text that is no number and cannot become one; the field then stays as it was.
 */
export const typedNumber = (text: string): string | undefined => {
  const plain = text.normalize('NFKC').replace(/[,。]/g, '.').replace(/[−–—]/g, '-').trim();
  return /^-?\d*\.?\d*$/.test(plain) ? plain : undefined;
};
