import { storage } from '#/core/session';

const MOST = 20;

/** The keywords of the user's searches, newest first. */
export const SearchHistory = {
  loadSearchHistory(type: string): string[] {
    const text = storage.loadSearchHistory(type);
    return text ? [...new Set(text.split(','))] : [];
  },

  /** Moves a keyword to the front and returns the whole history. */
  saveHistory(keyword: string, type: string): string[] {
    const others = SearchHistory.loadSearchHistory(type).filter((word) => word !== keyword);
    const history = [keyword, ...others].slice(0, MOST);
    storage.setSearchHistory(type, history.join(','));
    return history;
  },
};
