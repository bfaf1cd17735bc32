import { platformName } from '#/platform/client';

/** The keyboard for readings. On iPhones, the number keyboard has no minus. */
export const numberKeys =
  platformName === 'ios' ? ({ keyboardType: 'numbers-and-punctuation' } as const) : ({ inputMode: 'decimal' } as const);

/**
 * Normalizes the text of a number field, for example a decimal comma to a point. Returns undefined if the text can't
 * become a number; the field then keeps its former text.
 */
export const typedNumber = (text: string): string | undefined => {
  const plain = text.normalize('NFKC').replace(/[,。]/g, '.').replace(/[−–—]/g, '-').trim();
  return /^-?\d*\.?\d*$/.test(plain) ? plain : undefined;
};
