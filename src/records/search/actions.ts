import { LOAD_SEARCH_HISTORY } from './reducer';
import { SearchHistory } from './SearchHistory';

export const loadHistory = (type: string) => ({
  type: LOAD_SEARCH_HISTORY,
  searchHistory: SearchHistory.loadSearchHistory(type),
});

/** Puts a word in front of those that the user has searched for. */
export const rememberSearch = (keyword: string, type: string) => ({
  type: LOAD_SEARCH_HISTORY,
  searchHistory: SearchHistory.saveHistory(keyword, type),
});
