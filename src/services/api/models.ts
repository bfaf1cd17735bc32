import { DOCTYPE_MODEL, docTypeToBaseUrl } from '#/core/constants';
import type { Id } from '#/core/ids';
import { query } from '../query';
import { requestJSON } from '../request';

/** What a model says about one of its elements. */
export const getModelElementProperty = (versionId: Id | undefined, fileId: Id, elementId: Id) =>
  requestJSON<{ data?: { name?: string } }>(
    `/kelvo/model/data/containers/${versionId}/files/${fileId}/elements/property?${query({ elementId })}`,
    { method: 'GET', useCache: true, isBasicData: true },
  );

/** Model files of a version by name, or drawings. The server marks the place of the word in their names. */
export const searchModuleBlueprint = (projectId: Id, versionId: Id, name: string, suffix: string, isModel = false) =>
  requestJSON<{ name: string }[]>(
    `${docTypeToBaseUrl(DOCTYPE_MODEL)}/${projectId}/docs/versions/${versionId}/files/search?${query({ name, suffix, isModel })}`,
    { method: 'GET' },
  );
