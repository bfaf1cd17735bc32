import type { Id } from '#/core/ids';
import type { Page } from '#/services/api/projects';

interface AskedPage {
  page: number;
  size: number;
}

interface Listed<T> {
  content?: readonly T[];
  last?: boolean;
  totalPages?: number;
}

/** The longest page that is asked for. */
const size = 500;

/** All records of a list that the server hands out in pages. */
export const allPages =
  <T>(load: (projectId: Id, asked: AskedPage) => Promise<Listed<T>>) =>
  async (projectId: Id): Promise<T[]> => {
    const records: T[] = [];
    for (let page = 0; ; page += 1) {
      const { content = [], totalPages = 1, last = page + 1 >= totalPages } = await load(projectId, { page, size });
      records.push(...content);
      if (last || !content.length) return records;
    }
  };

/** For records among which the server does not search: finds the words in what `textsOf` names of each. */
export const matching = <T>(
  load: (projectId: Id) => Promise<readonly T[] | null | undefined>,
  textsOf: (record: T) => readonly unknown[],
) => {
  /** Its further pages come from what the first one has found. */
  let last: { asked: string; found: Promise<T[]> } | undefined;
  return async (projectId: Id, keywords: string, page: number, length: number): Promise<Page<T>> => {
    const words = keywords.toLowerCase().split(/\s+/).filter(Boolean);
    const find = async () =>
      ((await load(projectId)) ?? []).filter((record) => {
        const text = textsOf(record).join('\n').toLowerCase();
        return words.every((word) => text.includes(word));
      });
    const asked = JSON.stringify([projectId, words]);
    if (page === 0 || last?.asked !== asked) last = { asked, found: find() };
    const found = await last.found;
    const end = (page + 1) * length;
    return { content: found.slice(end - length, end), totalElements: found.length, last: end >= found.length };
  };
};
