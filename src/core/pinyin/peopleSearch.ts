interface Named {
  name?: string;
  userName?: string;
  phone?: string;
}

/** People with what each of them is found by, read once so that a search only compares texts. */
export interface PeopleIndex<P> {
  people: readonly P[];
  written: readonly string[];
  /** Comes later; until then names are found only as they are written. */
  spoken?: readonly string[];
}

const START = '\n';
/** Names spelled in one go. */
const SLICE = 200;

/** A spoken name in full and by first letters, from any syllable on: "ligong", "gong", "lg". */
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

/** The same with the spoken names. They take their time, so the page gets to breathe until `isWanted` says no. */
export async function withSpokenNames<P extends Named>(index: PeopleIndex<P>, isWanted = () => true) {
  // The dictionary is large, so it is loaded when people are first searched for.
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

/** Those whose name or phone number holds the words, or whose spoken name has a syllable that begins with them. */
export function findPeople<P>({ people, written, spoken }: PeopleIndex<P>, words: string): P[] {
  const text = words.trim().toLowerCase();
  // Numbers are pasted in groups, and spoken names typed in syllables.
  const packed = text.replace(/[\s'-]/g, '') || text;
  const isNumber = /^\d+$/.test(packed);
  return people.filter((_, index) => {
    const own = written[index] ?? '';
    return own.includes(text) || (isNumber && own.includes(packed)) || spoken?.[index]?.includes(START + packed);
  });
}
