import { type AppThunk, updateModuleData, updateModuleDataLoading } from '#/core/state';

const newest = new Map<string, { asked: string }>();

/**
 * Starts to load data for a key of the shared store. Returns a function that checks whether the reply is still wanted:
 * no later load has started, and the key was not cleared. If the question differs from the last one, the key is cleared
 * at once, except for `kept`.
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
