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

/** The state of the latest integration of a version's models: "success", "processing" or "failed". */
export interface IntegrationStatus {
  lastModelIntegrationStatus?: string;
}

/** The integrated model of a building, as the last integration that succeeded left it. */
export interface BuildingIntegration {
  integrateId: Id;
  /** The building. */
  sourceId: Id;
  status?: string;
}

export const getIntegrationStatus = (versionId: Id) =>
  requestJSON<IntegrationStatus>(`/kelvo/model/modelVersions/${versionId}/integrations/status`, {
    method: 'GET',
    online: true,
  });

export const buildingIdIntegrationsLastSuccess = (
  projectId: Id,
  versionId: Id,
  base = docTypeToBaseUrl(DOCTYPE_MODEL),
) =>
  requestJSON<{ modelIntegrationDetailInfoList?: BuildingIntegration[] }>(
    `${base}/${projectId}/models/versions/${versionId}/integrations/lastSuccess?withDetail=true`,
    { method: 'GET', online: true },
  );
