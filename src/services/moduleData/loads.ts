import { type AppThunk, updateModuleData, updateModuleDataLoading } from '#/core/state';

const newest = new Map<string, { asked: string }>();

/**
 * Begins a load into a place of the shared data, and tells whether its answer still counts when it comes: no later load
 * has begun, and nobody has emptied the place. Another question than the last one empties the place at once; `kept`
 * stays.
 */
export const beginLoad =
  (key: string, question: unknown, kept?: object): AppThunk<() => boolean> =>
  (dispatch, getState) => {
    const load = { asked: JSON.stringify(question) };
    const before = newest.get(key);
    newest.set(key, load);
    if (before && before.asked !== load.asked) dispatch(updateModuleData(key, kept));
    dispatch(updateModuleDataLoading(key));
    return () => newest.get(key) === load && getState().moduleDataReducer.isLoading[key] === true;
  };
