import { applyMiddleware, combineReducers, legacy_createStore, type Reducer } from 'redux';
import { persistReducer, persistStore } from 'redux-persist';
import { thunk } from 'redux-thunk';
import { BASE_CONFIG } from '#/core/env';
import { type AppDispatch, AppMessageDispatcher, moduleDataReducer } from '#/core/state';
import { getItem, removeItem, setItem } from '#/platform/keyValue';
import { Toast } from '#/widgets/Toast';
import { features } from './features';

/** Forms and lists that a restart must not lose; every other slice starts anew. */
const persisted = ['qualityCreateInfo', 'qualityList'];

const slices: Record<string, Reducer> = Object.assign(
  { moduleDataReducer },
  ...features.map((feature) => feature.reducers),
);

export const rootReducer = persistReducer(
  {
    key: BASE_CONFIG.BASE_URL || 'tellan',
    version: 1,
    storage: { getItem, setItem, removeItem },
    whitelist: persisted,
  },
  combineReducers(slices),
);

/** Called once, so that the store exists before any page does. */
export function createAppStore() {
  const store = legacy_createStore(rootReducer, applyMiddleware<AppDispatch>(thunk));
  AppMessageDispatcher.subscribe(({ text }) => Toast.info(text));
  return { store, persistor: persistStore(store) };
}
