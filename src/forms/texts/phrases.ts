export interface Phrase {
  name: string;
  id?: string | number;
}

/** What the standards of the chosen things say: the phrase that belongs into the text, and all that are offered. */
export interface StandardText {
  phrase?: string;
  offered: readonly string[];
  /** The text has been written with it in sight, and stays as it is. */
  isKnown?: boolean;
}

export type ValueMode = 'append' | 'replace';

/** The text with the phrases on lines of their own, cut where the field ends. */
export function withPhrases(text: string, phrases: readonly Phrase[], maxLength: number, mode?: ValueMode): string {
  const added = phrases.map(({ name }) => name).join('\n');
  return (text && mode !== 'replace' ? `${text}\n${added}` : added).slice(0, maxLength);
}

/**
 * The text with the phrase of a standard. The one that an earlier standard has put in gives way, unless it still holds
 * or the user has changed it; it is never put in a second time, since the user may have done without it.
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
