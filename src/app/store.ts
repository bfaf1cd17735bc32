import { applyMiddleware, combineReducers, legacy_createStore, type Middleware, type Reducer } from 'redux';
import { thunk } from 'redux-thunk';
import { storage } from '#/core/session';
import { type AppDispatch, AppMessageDispatcher, moduleDataReducer } from '#/core/state';
import { Toast } from '#/widgets/overlay/Toast';
import { features } from './features';

const USER_CHANGED = 'ACTION_USER_CHANGED';

/** Whose state this is. */
const owner: Reducer<string> = (state = '', action) => (action.type === USER_CHANGED ? String(action.userId) : state);

const slices: Record<string, Reducer> = Object.assign(
  { owner, moduleDataReducer },
  ...features.map((feature) => feature.reducers),
);
const allSlices = combineReducers(slices);

/** Nothing of one user's pages is left for the next one. What must outlive the client is kept by those who own it. */
const rootReducer: typeof allSlices = (state, action) =>
  allSlices(action.type === USER_CHANGED ? undefined : state, action);

const watchUser: Middleware = (api) => (next) => (action) => {
  const userId = storage.isLogin() ? storage.getUserId() : '0';
  // An account has no id until the server has told it.
  if (userId !== '0' && userId !== api.getState().owner) next({ type: USER_CHANGED, userId });
  return next(action);
};

/** Called once, so that the store exists before any page does. */
export function createAppStore() {
  const store = legacy_createStore(rootReducer, applyMiddleware<AppDispatch>(thunk, watchUser));
  AppMessageDispatcher.subscribe(({ text }) => Toast.info(text));
  return store;
}
