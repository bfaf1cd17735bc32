import { DOCTYPE_MODEL, docTypeToBaseUrl } from '#/core/constants';
import type { Id } from '#/core/ids';
import { query } from '../query';
import { requestJSON } from '../request';

/** Model files of a version by name, or drawings. The server marks the place of the word in their names. */
export const searchModuleBlueprint = (projectId: Id, versionId: Id, name: string, suffix: string, isModel = false) =>
  requestJSON<{ name: string }[]>(
    `${docTypeToBaseUrl(DOCTYPE_MODEL)}/${projectId}/docs/versions/${versionId}/files/search?${query({ name, suffix, isModel })}`,
    { method: 'GET' },
  );
