import type { UnknownAction } from 'redux';
import { type Id, sameId } from '#/core/ids';
import type { Project } from '#/core/records';

export const PROJECTS_DOING = 'PROJECTS_DOING';
export const PROJECTS_DONE = 'PROJECTS_DONE';
export const PROJECTS_ERROR = 'PROJECTS_ERROR';
export const PROJECTS_INIT = 'PROJECTS_INIT';
export const PROJECTS_PROJECT_ERROR = 'PROJECTS_PROJECT_ERROR';
export const PROJECTS_PROJECT_INIT = 'PROJECTS_PROJECT_INIT';
export const PROJECTS_PROJECT_INFO = 'PROJECTS_PROJECT_INFO';
export const PROJECTS_PROJECT_RELOAD = 'PROJECTS_PROJECT_RELOAD';

export interface ProjectListEntry {
  key: string;
  value: Project;
}

export interface ProjectsState {
  data: ProjectListEntry[];
  /** The first page is on its way. */
  isLoading: boolean;
  error: unknown;
  /** The page that brought the error. */
  failedPage: number;
  isSuccessed: boolean;
  hasMore: boolean;
  /** The next page to ask for. */
  page: number;
  /** The project that a page above the list shows. */
  info: Project | null;
  action: unknown;
  /** The last search. */
  keywords: string;
}

declare module '#/core/state/types' {
  interface AppState {
    projects: ProjectsState;
  }
}

interface ProjectsAction extends UnknownAction {
  data?: ProjectListEntry[] | Project;
  page?: number;
  hasMore?: boolean;
  keywords?: string;
  error?: unknown;
  action?: unknown;
  add?: boolean;
  remove?: boolean;
}

const initialState: ProjectsState = {
  data: [],
  isLoading: true,
  error: null,
  failedPage: 0,
  isSuccessed: false,
  hasMore: true,
  page: 0,
  info: null,
  action: null,
  keywords: '',
};

export const toEntry = (value: Project): ProjectListEntry => ({ key: `P0${value.id}`, value });

/** The list after one of its projects was made, changed or removed on a page above it. */
export const updateListData = (
  list: ProjectListEntry[],
  record: Partial<Project> & { id?: Id },
  add = false,
  remove = false,
): ProjectListEntry[] => {
  if (add) return [toEntry(record as Project), ...list];
  const isOther = ({ value }: ProjectListEntry) => !sameId(value.id, record.id);
  return remove ? list.filter(isOther) : list.map((entry) => (isOther(entry) ? entry : toEntry(record as Project)));
};

export function projects(state = initialState, action: ProjectsAction): ProjectsState {
  const { type, page = 0, error = null, keywords = '', hasMore = false } = action;
  const done = { isLoading: false, error: null, isSuccessed: true };
  switch (type) {
    case PROJECTS_DOING:
      return { ...state, isLoading: true, error: null, isSuccessed: false };
    case PROJECTS_DONE:
      return { ...state, ...done, data: action.data as ProjectListEntry[], page: page + 1, keywords, hasMore };
    case PROJECTS_ERROR:
      return { ...state, isLoading: false, error, failedPage: page, isSuccessed: false, keywords };
    case PROJECTS_PROJECT_ERROR:
      return { ...state, isLoading: false, error, failedPage: page, isSuccessed: false };
    case PROJECTS_INIT:
      return initialState;
    case PROJECTS_PROJECT_INIT:
      return { ...state, ...done, info: null };
    case PROJECTS_PROJECT_INFO:
    case PROJECTS_PROJECT_RELOAD: {
      const record = action.data as Project | undefined;
      const data = record ? updateListData(state.data, record, action.add, action.remove) : state.data;
      return { ...state, ...done, info: record ?? state.info, data, action: action.action ?? null };
    }
    default:
      return state;
  }
}
