export interface Lettered {
  /** With which the spoken name begins; "#" where it begins with none. */
  letter: string;
}

/** "#" stands after the letters. */
const byLetter = (a: Lettered, b: Lettered) =>
  Number(a.letter === '#') - Number(b.letter === '#') || a.letter.charCodeAt(0) - b.letter.charCodeAt(0);

/** People in the order of the alphabet; those of one letter stay as they were. */
export async function inAlphabet<P extends { name?: string }>(people: readonly P[]): Promise<(P & Lettered)[]> {
  // The dictionary is large, so it comes with the first list that needs it.
  const { syllablesOf } = await import('../spokenNames');
  const letterOf = (name = '') => /^[a-z]/i.exec(syllablesOf(name)[0] ?? '')?.[0].toUpperCase() ?? '#';
  return people.map((person) => ({ ...person, letter: letterOf(person.name) })).sort(byLetter);
}
