export interface Phrase {
  name: string;
  id?: string | number;
}

export type ValueMode = 'append' | 'replace';

/** The text with the phrases on lines of their own, cut where the field ends. */
export function withPhrases(text: string, phrases: readonly Phrase[], maxLength: number, mode?: ValueMode): string {
  const added = phrases.map(({ name }) => name).join('\n');
  return (text && mode !== 'replace' ? `${text}\n${added}` : added).slice(0, maxLength);
}
