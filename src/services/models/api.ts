import { DOCTYPE_MODEL, docTypeToBaseUrl } from '#/core/constants';
import type { Id } from '#/core/ids';
import { read, readList } from '#/transport/ask';
import { query } from '#/transport/query';
import { requestJSON } from '#/transport/request';

export * from './files';
export * from './packages';
export * from './trees';

interface Held<T> {
  data?: T;
}

/** Properties under one heading. */
export interface PropertyGroup {
  group: string;
  items?: { key: string; value?: string | number | null; valueColor?: string }[];
}

export interface ElementProperties {
  name?: string;
  properties?: PropertyGroup[];
}

const modelStore = () => docTypeToBaseUrl(DOCTYPE_MODEL);
const modelFile = (containerId: Id, fileId: Id) => `/kelvo/doc/model/containers/${containerId}/files/${fileId}`;
const integration = (versionId: Id, integrateId: Id) =>
  `/kelvo/model/modelVersions/${versionId}/integrations/${integrateId}`;

/** The path of the read. The offline store uses it, too. */
export const elementPropertyPath = (containerId: Id | undefined, fileId: Id, elementId: Id) =>
  `/kelvo/model/data/containers/${containerId}/files/${fileId}/elements/property?${query({ elementId })}`;

export const getModelAttribute = (_projectId: Id, containerId: Id, fileId: Id, elementId: Id) =>
  read<Held<ElementProperties>>(elementPropertyPath(containerId, fileId, elementId));

/** The properties of a model element. */
export const getModelElementProperty = (_projectId: Id, containerId: Id | undefined, fileId: Id, elementId: Id) =>
  requestJSON<Held<ElementProperties>>(elementPropertyPath(containerId, fileId, elementId), {
    kind: 'copyFirst',
  });

export const getRoomProperty = (containerId: Id, fileId: Id, roomId: Id) =>
  read<ElementProperties>(`${modelFile(containerId, fileId)}/rooms/${roomId}/properties`);

export const getAreaProperty = (containerId: Id, fileId: Id, areaId: Id) =>
  read<ElementProperties>(`${modelFile(containerId, fileId)}/areas/${areaId}/properties`);

export const getIntegrationsRoomProperty = (versionId: Id, integrateId: Id, roomId: Id) =>
  read<ElementProperties>(`${integration(versionId, integrateId)}/rooms/${roomId}/properties`);

export const getIntegrationsAreaProperty = (versionId: Id, integrateId: Id, areaId: Id) =>
  read<ElementProperties>(`${integration(versionId, integrateId)}/areas/${areaId}/properties`);

export const getIntegrationsElementProperty = (
  modelVersionId: Id,
  integrateId: Id,
  elementId: Id,
  buildingId: Id,
  fileId: Id,
) =>
  read<ElementProperties>(
    `${integration(modelVersionId, integrateId)}/elements/properties?${query({ elementId, buildingId, fileId })}`,
  );

/** The state of the latest integration of a version's models: "success", "processing" or "failed". */
export interface IntegrationStatus {
  lastModelIntegrationStatus?: string;
}

/** The integrated model of a building, from the last successful integration. */
export interface BuildingIntegration {
  integrateId: Id;
  /** The building. */
  sourceId: Id;
  status?: string;
}

export const getIntegrationStatus = (versionId: Id) =>
  read<IntegrationStatus>(`/kelvo/model/modelVersions/${versionId}/integrations/status`);

export const buildingIdIntegrationsLastSuccess = (projectId: Id, versionId: Id, base = modelStore()) =>
  read<{ modelIntegrationDetailInfoList?: BuildingIntegration[] }>(
    `${base}/${projectId}/models/versions/${versionId}/integrations/lastSuccess?withDetail=true`,
  );

/** The building that an integrated model shows. */
export const buildingIdIntegrationMapping = (versionId: Id, integrateId: Id) =>
  read<{ buildingId?: Id }>(`${integration(versionId, integrateId)}/buildingMapping`);

/** Maps the floors of a model to those of the building in the project. */
interface FloorMappings {
  buildingId: Id;
  buildingName?: string;
  floorMappings?: {
    modelFloorId: Id;
    modelFloor?: string;
    projectFloorId: Id;
    projectFloorName?: string;
    structElev?: string;
  }[];
}

export const floorMappingsPath = (projectId: Id, versionId: Id, buildingId: Id, base = modelStore()) =>
  `${base}/${projectId}/models/versions/${versionId}/integrations/floorMappings?${query({ buildingId })}`;

export const floorMappingsJobsResult = (...place: Parameters<typeof floorMappingsPath>) =>
  readList<FloorMappings>(floorMappingsPath(...place), {}, { kind: 'kept' });

/** The token with which the viewer page loads an integrated model. */
export const getIntegrationToken = (integrateId: Id, containerId: Id) =>
  read<Held<string>>(`${integration(containerId, integrateId)}/viewToken`);

export const getModelBimFileToken = (projectId: Id, versionId: Id, fileId: Id) =>
  read<Held<string>>(`/model/${projectId}/${versionId}/viewing/files/${fileId}/viewToken`);

/** The model service's id of a file in the document store. */
export const getBimFileIdByKdocFileId = (modelVersionId: Id, kdocFileId: Id) =>
  read<Held<Id>>(`/kelvo/model/modelVersions/${modelVersionId}/bimFileId?${query({ kdocFileId })}`);

/** The viewer release for which a file was prepared. */
export const getSDKVersion = (fileId: Id) => requestJSON<Held<string>>(`/kelvo/model/sdkVersion?${query({ fileId })}`);

const filesByName = (projectId: Id, versionId: Id, name: string, suffix: string, isModel: boolean) =>
  requestJSON<{ name: string }[]>(
    `${modelStore()}/${projectId}/docs/versions/${versionId}/files/search?${query({ name, suffix, isModel })}`,
  );

/** Searches the drawings of a version by name. The server marks the matching text in the names. */
export const searchBlueprint = (projectId: Id, versionId: Id, name: string, suffix: string, isModel = false) =>
  filesByName(projectId, versionId, name, suffix, isModel);

/** The same for models. */
export const searchModel = (projectId: Id, versionId: Id, name: string, suffix: string, isModel = true) =>
  filesByName(projectId, versionId, name, suffix, isModel);
