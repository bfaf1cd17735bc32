export interface Lettered {
  /** First letter of the pronunciation, or "#" if it does not start with a letter. */
  letter: string;
}

/** "#" is sorted after the letters. */
const byLetter = (a: Lettered, b: Lettered) =>
  Number(a.letter === '#') - Number(b.letter === '#') || a.letter.charCodeAt(0) - b.letter.charCodeAt(0);

/** Sorts people by the first letter of their names. People with the same letter keep their order. */
export async function inAlphabet<P extends { name?: string }>(people: readonly P[]): Promise<(P & Lettered)[]> {
  // The dictionary is large, so it is loaded when the first list needs it.
  const { syllablesOf } = await import('../spokenNames');
  const letterOf = (name = '') => /^[a-z]/i.exec(syllablesOf(name)[0] ?? '')?.[0].toUpperCase() ?? '#';
  return people.map((person) => ({ ...person, letter: letterOf(person.name) })).sort(byLetter);
}
