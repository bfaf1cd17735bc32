import type { Id } from '#/core/ids';
import type { Page } from '#/services/api/projects';

/** The longest list that is looked through. */
export const LONGEST = 500;

/** For records among which the server does not search: finds the words in what `textsOf` names of the latest. */
export const matching =
  <T>(load: (projectId: Id) => Promise<readonly T[] | null | undefined>, textsOf: (record: T) => readonly unknown[]) =>
  async (projectId: Id, keywords: string, page: number, size: number): Promise<Page<T>> => {
    const words = keywords.toLowerCase().split(/\s+/).filter(Boolean);
    const found = ((await load(projectId)) ?? []).filter((record) => {
      const text = textsOf(record).join('\n').toLowerCase();
      return words.every((word) => text.includes(word));
    });
    const end = (page + 1) * size;
    return { content: found.slice(end - size, end), totalElements: found.length, last: end >= found.length };
  };
