/*
 * Dispatches the deletion of one patrol record and passes on the caller's `onGone`. The project is
 * read when the returned function is called, not when the hook runs.
 */
import { useDispatch } from 'react-redux';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { AppDispatch } from '#/core/state';
import { deleteData, moduleUpdateKey } from '#/services/moduleData';
import { patrolPath } from '#/services/patrols';

/** Deletes a record, so that all lists hear of it. */
export function usePatrolRemoval() {
  const dispatch = useDispatch<AppDispatch>();
  return (inspectionType: string, id: Id, onGone: () => void): Promise<void> =>
    dispatch(deleteData(moduleUpdateKey, patrolPath(storage.loadProject(), inspectionType, id), {}, onGone));
}
