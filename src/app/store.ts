import { applyMiddleware, combineReducers, legacy_createStore, type Middleware, type Reducer } from 'redux';
import { persistReducer, persistStore } from 'redux-persist';
import { thunk } from 'redux-thunk';
import { BASE_CONFIG } from '#/core/env';
import { storage } from '#/core/session';
import { type AppDispatch, AppMessageDispatcher, moduleDataReducer } from '#/core/state';
import { getItem, removeItem, setItem } from '#/platform/keyValue';
import { Toast } from '#/widgets/Toast';
import { features } from './features';

const USER_CHANGED = 'ACTION_USER_CHANGED';

/** Whose state this is. */
const owner: Reducer<string> = (state = '', action) => (action.type === USER_CHANGED ? String(action.userId) : state);

/** Forms and lists that a restart must not lose; every other slice starts anew. */
const persisted = ['owner', 'qualityCreateInfo', 'qualityList'];

const slices: Record<string, Reducer> = Object.assign(
  { owner, moduleDataReducer },
  ...features.map((feature) => feature.reducers),
);

const allSlices = combineReducers(slices);

/** Nothing of one user's pages is left for the next one. */
const ofOneUser: typeof allSlices = (state, action) =>
  allSlices(action.type === USER_CHANGED ? undefined : state, action);

const watchUser: Middleware = (api) => (next) => (action) => {
  const userId = storage.isLogin() ? storage.getUserId() : '0';
  // An account has no id until the server has told it.
  if (userId !== '0' && userId !== api.getState().owner) next({ type: USER_CHANGED, userId });
  return next(action);
};

export const rootReducer = persistReducer(
  {
    key: BASE_CONFIG.BASE_URL || 'tellan',
    version: 1,
    storage: { getItem, setItem, removeItem },
    whitelist: persisted,
  },
  ofOneUser,
);

/** Called once, so that the store exists before any page does. */
export function createAppStore() {
  const store = legacy_createStore(rootReducer, applyMiddleware<AppDispatch>(thunk, watchUser));
  AppMessageDispatcher.subscribe(({ text }) => Toast.info(text));
  return { store, persistor: persistStore(store) };
}
