/*
 * Holds the search history on display in the store; a load action replaces it, and other actions
 * leave the state as it is.
 */
import type { UnknownAction } from 'redux';

export const LOAD_SEARCH_HISTORY = 'LOAD_SEARCH_HISTORY';

interface SearchState {
  searchHistory: string[];
}

declare module '#/core/state/types' {
  interface AppState {
    search: SearchState;
  }
}

export const search = (state: SearchState = { searchHistory: [] }, { type, ...values }: UnknownAction): SearchState =>
  type === LOAD_SEARCH_HISTORY ? { ...state, ...values } : state;
