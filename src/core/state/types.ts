import type { UnknownAction } from 'redux';
import type { ThunkAction, ThunkDispatch } from 'redux-thunk';
import type { ModuleDataState } from './moduleData';

/** The root state. A feature adds its slices with `declare module '#/core/state/types' { interface AppState { … } }`. */
export interface AppState {
  moduleDataReducer: ModuleDataState;
}

export type AppThunk<Result = void> = ThunkAction<Result, AppState, unknown, UnknownAction>;
export type AppDispatch = ThunkDispatch<AppState, unknown, UnknownAction>;
