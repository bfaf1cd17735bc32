export { AppMessageDispatcher } from './AppMessageDispatcher';
export * from './moduleData';
export * from './reset';
export type { AppDispatch, AppState, AppThunk } from './types';
