import type { UnknownAction } from 'redux';

export const MODULE_DATA_ROUTER = 'MODULE_DATA_ROUTER';
export const MODULE_DATA_LOADING = 'MODULE_DATA_LOADING';
export const MODULE_DATA_ERROR = 'MODULE_DATA_ERROR';
export const MODULE_DATA_INIT = 'MODULE_DATA_INIT';

interface PageInfo {
  page: number;
  size: number;
  hasMore: boolean;
  updateIndex: number;
}

const firstPage: PageInfo = { page: 0, size: 10, hasMore: false, updateIndex: 0 };

/** Data of pages without a slice of their own, by a key of their choice. */
export interface ModuleDataState {
  data: Record<string, unknown>;
  error: Record<string, unknown>;
  isLoading: Record<string, boolean>;
  pageInfo: Record<string, PageInfo>;
}

interface ModuleDataAction extends UnknownAction {
  moduleKey?: string;
  data?: unknown;
  error?: unknown;
  pageInfo?: PageInfo;
}

export const updateModuleData = (moduleKey: string, data: unknown = {}, pageInfo?: PageInfo): ModuleDataAction => ({
  type: MODULE_DATA_ROUTER,
  moduleKey,
  data,
  pageInfo,
});
export const updateModuleDataLoading = (moduleKey: string): ModuleDataAction => ({
  type: MODULE_DATA_LOADING,
  moduleKey,
});
export const updateModuleDataError = (moduleKey: string, error: unknown = {}): ModuleDataAction => ({
  type: MODULE_DATA_ERROR,
  moduleKey,
  error,
});
/** Clears the data of one module, or of all without a key. */
export const initData = (moduleKey?: string): ModuleDataAction => ({ type: MODULE_DATA_INIT, moduleKey });

const initialState: ModuleDataState = { data: {}, error: {}, isLoading: {}, pageInfo: {} };

export function moduleDataReducer(state = initialState, action: ModuleDataAction): ModuleDataState {
  const { type, moduleKey: key, data, error, pageInfo = firstPage } = action;
  if (!key) return type === MODULE_DATA_INIT ? initialState : state;
  const ended = { error: { ...state.error, [key]: null }, isLoading: { ...state.isLoading, [key]: false } };
  switch (type) {
    case MODULE_DATA_ROUTER:
    case MODULE_DATA_INIT:
      return { ...ended, data: { ...state.data, [key]: data }, pageInfo: { ...state.pageInfo, [key]: pageInfo } };
    case MODULE_DATA_LOADING:
      return { ...state, ...ended, isLoading: { ...state.isLoading, [key]: true } };
    case MODULE_DATA_ERROR:
      return { ...state, ...ended, error: { ...state.error, [key]: error } };
    default:
      return state;
  }
}
