import type { UnknownAction } from 'redux';
import type { Project } from '#/core/records';

export const PROJECTS_DOING = 'PROJECTS_DOING';
export const PROJECTS_DONE = 'PROJECTS_DONE';
export const PROJECTS_ERROR = 'PROJECTS_ERROR';
export const PROJECTS_INIT = 'PROJECTS_INIT';

export interface ProjectListEntry {
  key: string;
  value: Project;
}

interface ProjectsState {
  data: ProjectListEntry[];
  /** The first page is being loaded. */
  isLoading: boolean;
  error: unknown;
  /** The page that failed to load. */
  failedPage: number;
  isSuccessed: boolean;
  hasMore: boolean;
  /** The next page to load. */
  page: number;
  /** The last search. */
  keywords: string;
}

declare module '#/core/state/types' {
  interface AppState {
    projects: ProjectsState;
  }
}

interface ProjectsAction extends UnknownAction {
  data?: ProjectListEntry[];
  page?: number;
  hasMore?: boolean;
  keywords?: string;
  error?: unknown;
}

const initialState: ProjectsState = {
  data: [],
  isLoading: true,
  error: null,
  failedPage: 0,
  isSuccessed: false,
  hasMore: true,
  page: 0,
  keywords: '',
};

export const toEntry = (value: Project): ProjectListEntry => ({ key: `P0${value.id}`, value });

export function projects(state = initialState, action: ProjectsAction): ProjectsState {
  const { type, page = 0, error = null, keywords = '', hasMore = false } = action;
  const done = { isLoading: false, error: null, isSuccessed: true };
  switch (type) {
    case PROJECTS_DOING:
      return { ...state, isLoading: true, error: null, isSuccessed: false };
    case PROJECTS_DONE:
      return { ...state, ...done, data: action.data ?? [], page: page + 1, keywords, hasMore };
    case PROJECTS_ERROR:
      return { ...state, isLoading: false, error, failedPage: page, isSuccessed: false, keywords };
    case PROJECTS_INIT:
      return initialState;
    default:
      return state;
  }
}
