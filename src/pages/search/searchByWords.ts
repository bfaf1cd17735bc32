import type { Id } from '#/core/ids';
import type { Page } from '#/transport/ask';

interface Listed<T> {
  content?: readonly T[];
  last?: boolean;
  totalPages?: number;
}

/** The results so far. */
interface Search<T> {
  asked: string;
  found: T[];
  /** The next page of the server's list to search. */
  page: number;
  isOver: boolean;
}

/** The page size of the requests. */
const size = 500;

/**
 * A search for records that the server cannot search. It finds the words in the texts that `textsOf` returns. The
 * server's list may be long, so only the pages that are needed are loaded.
 */
export const searchByWords = <T>(
  load: (projectId: Id, asked: { page: number; size: number }) => Promise<Listed<T>>,
  textsOf: (record: T) => readonly unknown[],
) => {
  let latest: Search<T> | undefined;
  return async (projectId: Id, keywords: string, page: number, length: number): Promise<Page<T>> => {
    const words = keywords.toLowerCase().split(/\s+/).filter(Boolean);
    const matches = (record: T) => {
      const text = textsOf(record).join('\n').toLowerCase();
      return words.every((word) => text.includes(word));
    };
    const asked = JSON.stringify([projectId, words]);
    if (page === 0 || latest?.asked !== asked) latest = { asked, found: [], page: 0, isOver: false };
    const search = latest;
    const { found } = search;
    const end = (page + 1) * length;
    while (!search.isOver && found.length <= end) {
      const answer = await load(projectId, { page: search.page, size });
      search.page += 1;
      const { content = [], totalPages = 1, last = search.page >= totalPages } = answer;
      found.push(...content.filter(matches));
      search.isOver = last || !content.length;
    }
    return {
      content: found.slice(end - length, end),
      totalElements: found.length,
      last: search.isOver && end >= found.length,
    };
  };
};
