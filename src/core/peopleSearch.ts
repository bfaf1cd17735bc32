interface Named {
  name?: string;
  userName?: string;
  phone?: string;
}

/** The syllables of a name as it is spoken. */
export type Spell = (name: string) => string[];

/** People with everything that each of them is found by. */
export interface PeopleIndex<P> {
  people: readonly P[];
  keys: readonly string[];
}

/** The dictionary is large, so it is loaded when people are first searched for. */
export const loadSpelling = async (): Promise<Spell> => (await import('./spokenNames')).syllablesOf;

const START = '\n';

/** What may be typed for a spoken name, in full or by first letters, from any syllable on: "ligong", "gong", "lg". */
function spokenKeys(syllables: readonly string[]) {
  const letters = syllables.map((syllable) => syllable.toLowerCase().replace(/[^a-z0-9]/g, '')).filter(Boolean);
  return letters.flatMap((_, index) => {
    const rest = letters.slice(index);
    return [START + rest.join(''), START + rest.map((syllable) => syllable[0]).join('')];
  });
}

/** Reads everybody once, so that each search only compares texts. Without spelling names are found as written. */
export const indexPeople = <P extends Named>(people: readonly P[], spell: Spell = () => []): PeopleIndex<P> => ({
  people,
  keys: people.map(({ name, userName, phone = '' }) => {
    const written = name || userName || '';
    return `${written} , ${phone}`.toLowerCase() + spokenKeys(spell(written)).join('');
  }),
});

/** Those whose name or phone number holds the words, or whose spoken name has a syllable that begins with them. */
export function findPeople<P>({ people, keys }: PeopleIndex<P>, words: string): P[] {
  const written = words.trim().toLowerCase();
  if (!written) return [...people];
  // Numbers are pasted in groups, and spoken names typed in syllables.
  const packed = written.replace(/[\s'-]/g, '') || written;
  const spoken = START + packed;
  const isPhone = /^\d+$/.test(packed);
  return people.filter((_, index) => {
    const key = keys[index] ?? '';
    return key.includes(written) || key.includes(spoken) || (isPhone && key.includes(packed));
  });
}
