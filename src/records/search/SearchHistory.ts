import { storage } from '#/core/session';

const MOST = 20;

/** The words that the user has searched for, newest first. */
export const SearchHistory = {
  loadSearchHistory(type: string): string[] {
    const text = storage.loadSearchHistory(type);
    return text ? [...new Set(text.split(','))] : [];
  },

  /** Puts a word in front and gives the whole list. */
  saveHistory(keyword: string, type: string): string[] {
    const others = SearchHistory.loadSearchHistory(type).filter((word) => word !== keyword);
    const history = [keyword, ...others].slice(0, MOST);
    storage.setSearchHistory(type, history.join(','));
    return history;
  },
};
