export interface Phrase {
  name: string;
  id?: string | number;
}

/** Texts from the standards of the checked items: the phrase to insert, and all phrases that are offered. */
export interface StandardText {
  phrase?: string;
  offered: readonly string[];
  /** A stored text was written with this phrase already known, so it isn't changed. */
  isKnown?: boolean;
}

export type ValueMode = 'append' | 'replace';

/** Adds the phrases on separate lines and cuts the text to its maximum length. */
export function withPhrases(text: string, phrases: readonly Phrase[], maxLength: number, mode?: ValueMode): string {
  const added = phrases.map(({ name }) => name).join('\n');
  return (text && mode !== 'replace' ? `${text}\n${added}` : added).slice(0, maxLength);
}

/**
 * Adds the phrase of a standard and removes that of the former one, unless it is still offered or the user has changed
 * it. A phrase is never added twice, because the user may have deleted it on purpose.
 */
export function withStandard(
  text: string,
  earlier: string | undefined,
  standard: StandardText,
  maxLength: number,
): string {
  const { phrase, offered } = standard;
  const lines = text.split('\n');
  const isOutdated = earlier !== undefined && !offered.includes(earlier);
  const kept = isOutdated ? lines.filter((line) => line !== earlier) : lines;
  if (!phrase || phrase === earlier || kept.includes(phrase)) return kept.join('\n');
  return withPhrases(kept.join('\n'), [{ name: phrase }], maxLength);
}
