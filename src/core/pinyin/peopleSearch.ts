interface Named {
  name?: string;
  userName?: string;
  phone?: string;
}

/** People with their search keys, which are computed once so that a search only compares texts. */
export interface PeopleIndex<P> {
  people: readonly P[];
  written: readonly string[];
  /** Added later. Until then, names are found only as they are written. */
  spoken?: readonly string[];
}

const START = '\n';
/** Number of names that are converted before the page may respond again. */
const SLICE = 200;

/** The pronunciation of a name in full and by first letters, starting at each syllable: "ligong", "gong", "lg". */
function spokenKeys(syllables: readonly string[]): string {
  const letters = syllables.map((syllable) => syllable.toLowerCase().replace(/[^a-z0-9]/g, '')).filter(Boolean);
  const keys = letters.flatMap((_, index) => {
    const rest = letters.slice(index);
    return [rest.join(''), rest.map((syllable) => syllable[0]).join('')];
  });
  return keys.map((key) => START + key).join('');
}

const writtenName = ({ name, userName }: Named) => name || userName || '';

export const indexPeople = <P extends Named>(people: readonly P[]): PeopleIndex<P> => ({
  people,
  written: people.map((person) => `${writtenName(person)} , ${person.phone ?? ''}`.toLowerCase()),
});

/** Adds the pronunciation of the names. This is slow, so it pauses regularly and stops if `isWanted` returns false. */
export async function withSpokenNames<P extends Named>(index: PeopleIndex<P>, isWanted = () => true) {
  // The dictionary is large, so it is loaded with the first search.
  const { syllablesOf } = await import('../spokenNames');
  const spoken: string[] = [];
  for (const person of index.people) {
    spoken.push(spokenKeys(syllablesOf(writtenName(person))));
    if (spoken.length % SLICE) continue;
    await new Promise((resume) => setTimeout(resume));
    if (!isWanted()) break;
  }
  return { ...index, spoken };
}

/** Returns people whose name or phone number contains the text, or whose name has a syllable that begins with it. */
export function findPeople<P>({ people, written, spoken }: PeopleIndex<P>, words: string): P[] {
  const text = words.trim().toLowerCase();
  // Users paste numbers in groups and type pronunciations in syllables, so also search without spaces.
  const packed = text.replace(/[\s'-]/g, '') || text;
  const isNumber = /^\d+$/.test(packed);
  return people.filter((_, index) => {
    const own = written[index] ?? '';
    return own.includes(text) || (isNumber && own.includes(packed)) || spoken?.[index]?.includes(START + packed);
  });
}
