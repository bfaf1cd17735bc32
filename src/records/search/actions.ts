import { LOAD_SEARCH_HISTORY } from './reducer';
import { SearchHistory } from './SearchHistory';

export const loadHistory = (type: string) => ({
  type: LOAD_SEARCH_HISTORY,
  searchHistory: SearchHistory.loadSearchHistory(type),
});

/** Moves a keyword to the front of the search history. */
export const rememberSearch = (keyword: string, type: string) => ({
  type: LOAD_SEARCH_HISTORY,
  searchHistory: SearchHistory.saveHistory(keyword, type),
});
