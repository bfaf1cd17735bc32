import type { Id } from '#/core/ids';
import { read, readList } from '../transport/ask';
import { query } from '../transport/query';

/** A floor, a category, a specialty …, and what belongs to it. */
export interface ModelTreeNode {
  id: Id;
  name: string;
  type?: string;
  items?: ModelTreeNode[];
}

export interface ModelRoom {
  id: Id;
  name: string;
}

export interface ModelFloor {
  id: Id;
  name: string;
  height?: number;
  elevation?: number;
  rooms?: ModelRoom[];
  areas?: ModelRoom[];
}

/** A drawing that was made of a model. */
export interface DrawingSheet {
  viewInfo: { id: Id; name: string };
}

/** A model file within an integrated model. */
export interface IntegratedFile {
  fileId: Id;
  fileName: string;
  specialty?: string;
  databagId?: Id;
  linkedBy?: Id[];
}

/** The drawings of one file within an integrated model. */
export interface IntegratedDrawings {
  fileId: Id;
  fileName: string;
  drawingSheets?: DrawingSheet[];
}

interface Tree {
  items?: ModelTreeNode[];
}

const modelFile = (containerId: Id, fileId: Id) => `/kelvo/doc/model/containers/${containerId}/files/${fileId}`;
const integration = (versionId: Id, integrateId: Id) =>
  `/kelvo/model/modelVersions/${versionId}/integrations/${integrateId}`;

const levels = (name: string, codes: string[]) =>
  ['treeType=CUSTOMIZED', ...codes.map((code) => `${name}=${code}`)].join('&');

const modelTree = (containerId: Id, fileId: Id, versionIndex: Id, codes: string[]) =>
  read<Tree>(
    `${modelFile(containerId, fileId)}/tree?${query({ versionIndex })}&${levels('desiredHierarchyList', codes)}`,
  );

const integratedTree = (versionId: Id, integrateId: Id, codes: string[]) =>
  read<Tree>(`${integration(versionId, integrateId)}/tree?${levels('desiredHierarchy', codes)}`);

export const getDocModelTreeFloor = (containerId: Id, fileId: Id, versionIndex: Id) =>
  modelTree(containerId, fileId, versionIndex, ['FLOOR']);

/** Components by category, family and type. */
export const getDocModelTreeBuild = (containerId: Id, fileId: Id, versionIndex: Id) =>
  modelTree(containerId, fileId, versionIndex, ['CATEGORY', 'FAMILY', 'FAMILY_TYPE']);

/** Floors with their rooms and areas. */
export const getDocModelFloors = (containerId: Id, fileId: Id, versionIndex: Id) =>
  readList<ModelFloor>(
    `${modelFile(containerId, fileId)}/floors?${query({ versionIndex, includeRoom: true, includeArea: true })}`,
  );

export const getDocModelDrawings = (containerId: Id, fileId: Id, versionIndex: Id) =>
  readList<DrawingSheet>(`${modelFile(containerId, fileId)}/drawings?${query({ versionIndex })}`);

export const getIntegrationsTreeFloor = (modelVersionId: Id, integrateId: Id) =>
  integratedTree(modelVersionId, integrateId, ['FLOOR']);

export const getIntegrationsTreeSpecialty = (modelVersionId: Id, integrateId: Id) =>
  integratedTree(modelVersionId, integrateId, ['SPECIALTY', 'CATEGORY', 'FAMILY']);

export const getIntegrationsTreeSystem = (modelVersionId: Id, integrateId: Id) =>
  integratedTree(modelVersionId, integrateId, ['SPECIALTY', 'SYSTEM_TYPE']);

export const getIntegrationsDrawings = (modelVersionId: Id, integrateId: Id) =>
  readList<IntegratedDrawings>(`${integration(modelVersionId, integrateId)}/drawings`);

export const getIntegrationsFiles = (modelVersionId: Id, integrateId: Id) =>
  readList<IntegratedFile>(`${integration(modelVersionId, integrateId)}/files`);

export const getIntegrationsFloors = (modelVersionId: Id, integrateId: Id) =>
  readList<ModelFloor>(
    `${integration(modelVersionId, integrateId)}/floors?${query({ includeRoom: true, includeArea: true })}`,
  );
