import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { readSettings } from '#/core/readSettings';
import { billSlots } from '../bills/slots';
import * as api from './api';

export * from './api';

/** The type of patrol forms in the queue of unsent forms. */
export const PATROL = 'projectInspection';

export const getPatrol = async (projectId: Id, inspectionType: string, known: Id): Promise<api.PatrolDetail> => {
  const { id, detail } = await billSlots.localRecord(PATROL, known);
  return (detail as api.PatrolDetail | undefined) ?? api.getPatrol(projectId, inspectionType, id);
};

/**
 * The usual people of all sections, by type of patrol. Empty if they cannot be loaded, because the form works without
 * them.
 */
export const getPatrolPeople = async (projectId: Id): Promise<unknown> => {
  try {
    return readSettings(JSON.parse((await api.getPatrolPeople(projectId)).value || '[]'));
  } catch (error) {
    logError('usual people of a patrol', error);
    return [];
  }
};
