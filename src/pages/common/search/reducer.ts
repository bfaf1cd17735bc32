import type { UnknownAction } from 'redux';

export const SEARCH_QUALITY_START = 'SEARCH_QUALITY_START';
export const SEARCH_QUALITY_DONE = 'SEARCH_QUALITY_DONE';
export const SEARCH_EQUIPMENT_DONE = 'SEARCH_EQUIPMENT_DONE';
export const SEARCH_BIMFILE_DONE = 'SEARCH_BIMFILE_DONE';
export const SEARCH_BIMFILE_RESET = 'SEARCH_BIMFILE_RESET';
export const SEARCH_FAILED = 'SEARCH_FAILED';
export const LOAD_SEARCH_HISTORY = 'LOAD_SEARCH_HISTORY';

export interface SearchState {
  qualityList: unknown[];
  totalQuality: number;
  equipmentList: unknown[];
  totalEquipment: number;
  keywords: string;
  searchHistory: string[];
  bimFiles: { name: string }[];
  /** Why there may be more than the results show. */
  error?: unknown;
}

declare module '#/core/state/types' {
  interface AppState {
    search: SearchState;
  }
}

const noHits = { qualityList: [], totalQuality: 0, equipmentList: [], totalEquipment: 0, keywords: '' };
const initialState: SearchState = { ...noHits, searchHistory: [], bimFiles: [] };

export function search(state = initialState, { type, ...values }: UnknownAction): SearchState {
  switch (type) {
    case SEARCH_QUALITY_START:
      return { ...state, ...noHits, error: undefined };
    case SEARCH_BIMFILE_RESET:
      return { ...state, bimFiles: [], error: undefined };
    case SEARCH_QUALITY_DONE:
    case SEARCH_EQUIPMENT_DONE:
    case SEARCH_BIMFILE_DONE:
    case SEARCH_FAILED:
    case LOAD_SEARCH_HISTORY:
      return { ...state, ...values };
    default:
      return state;
  }
}
