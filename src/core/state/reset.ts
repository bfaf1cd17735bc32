import { combineReducers, type Reducer, type UnknownAction } from 'redux';

type ReducerMap = Record<string, Reducer>;

/** Resets one slice of a group made by `combine` to its initial state. */
export const dispatchReset = (sliceKey: string): UnknownAction => ({ type: `ACTION_${sliceKey}_RESET` });
/** Resets every slice that was wrapped with this module name to its initial state. */
export const dispatchModuleReset = (moduleName: string): UnknownAction => ({
  type: `ACTION_MODULE_${moduleName}_RESET`,
});
export const moduleResetAction = dispatchModuleReset;

function withReset(reducer: Reducer, resets: UnknownAction[]): Reducer {
  const initial = reducer(undefined, { type: '' });
  const types = resets.map(({ type }) => type);
  return (state, action) => (types.includes(action.type) ? initial : reducer(state, action));
}

/** Returns the same slices, which also respond to the reset of the module. */
export function composeResetReducer<M extends ReducerMap>(reducers: M, moduleName: string): M {
  const wrapped = Object.entries(reducers).map(([key, reducer]) => [
    key,
    withReset(reducer, [dispatchModuleReset(moduleName)]),
  ]);
  return Object.fromEntries(wrapped);
}

/** Combines several slices into one. They can be reset separately or together. */
export function combine(reducers: ReducerMap, moduleName: string): Reducer {
  const wrapped = Object.entries(reducers).map(([key, reducer]) => [
    key,
    withReset(reducer, [dispatchReset(key), dispatchModuleReset(moduleName)]),
  ]);
  return combineReducers(Object.fromEntries(wrapped));
}

/** Returns an action creator that assigns its arguments, in order, to the named fields. */
export const makeActionCreator =
  <F extends string>(type: string, ...fields: F[]) =>
  (...values: unknown[]): UnknownAction & Record<F, unknown> => ({
    ...(Object.fromEntries(fields.map((field, index) => [field, values[index]])) as Record<F, unknown>),
    type,
  });

/** @public */
export const QRNStateKit = { composeResetReducer, moduleResetAction, makeActionCreator };
