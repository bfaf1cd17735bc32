import {
  type Action,
  applyMiddleware,
  combineReducers,
  type Dispatch,
  legacy_createStore,
  type Middleware,
  type Reducer,
} from 'redux';
import { thunk } from 'redux-thunk';
import { storage } from '#/core/session';
import { type AppDispatch, AppMessageDispatcher, moduleDataReducer } from '#/core/state';
import { presentUser } from '#/services/tenant/place';
import { Toast } from '#/widgets/overlay/Toast';
import { features } from './features';

const USER_CHANGED = 'ACTION_USER_CHANGED';

/** The user to whom the state belongs. */
const owner: Reducer<string> = (state = '', action) => (action.type === USER_CHANGED ? String(action.userId) : state);

const slices: Record<string, Reducer> = Object.assign(
  { owner, moduleDataReducer },
  ...features.map((feature) => feature.reducers),
);
const allSlices = combineReducers(slices);

/** Clears the state when the user changes. Data that must outlive the client is stored elsewhere. */
const rootReducer: typeof allSlices = (state, action) =>
  allSlices(action.type === USER_CHANGED ? undefined : state, action);

const watchUser: Middleware = (api) => (next) => (action) => {
  const userId = storage.isLogin() ? storage.getUserId() : '0';
  // An account has no id until the server has sent it.
  if (userId !== '0' && userId !== api.getState().owner) next({ type: USER_CHANGED, userId });
  return next(action);
};

/** What a thunk dispatches after another user has logged in does not concern that user. */
const dropLate: Middleware = () => (next) => (action) => {
  if (typeof action !== 'function') return next(action);
  const user = presentUser();
  return next((dispatch: Dispatch, ...others: unknown[]) =>
    action((one: Action) => (typeof one === 'function' || user.isPresent() ? dispatch(one) : one), ...others),
  );
};

/** Called once, so that the store exists before any page. */
export function createAppStore() {
  const store = legacy_createStore(rootReducer, applyMiddleware<AppDispatch>(dropLate, thunk, watchUser));
  AppMessageDispatcher.subscribe(({ text }) => Toast.info(text));
  return store;
}
