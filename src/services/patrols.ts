import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { readSettings } from '#/core/readSettings';
import * as api from './api/patrols';

export * from './api/patrols';

/** The usual people of all sections, by kind of patrol; none where they cannot be read, since a form works without. */
export const getPatrolPeople = async (projectId: Id): Promise<unknown> => {
  try {
    return readSettings(JSON.parse((await api.getPatrolPeople(projectId))?.data.value || '[]'));
  } catch (error) {
    logError('usual people of a patrol', error);
    return [];
  }
};
