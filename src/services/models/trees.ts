import type { Id } from '#/core/ids';
import { read, readList } from '#/transport/ask';
import { query } from '#/transport/query';
import type { RequestOptions } from '#/transport/request';

/** A floor, a category or a specialty, with its children. */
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

/** A drawing that was derived from a model. */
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

type Revision = [containerId: Id, fileId: Id, versionIndex: Id, options?: RequestOptions];

const modelTree = ([containerId, fileId, versionIndex, options]: Revision, codes: string[]) =>
  read<Tree>(
    `${modelFile(containerId, fileId)}/tree?${query({ versionIndex })}&${levels('desiredHierarchyList', codes)}`,
    {},
    options,
  );

const integratedTree = (versionId: Id, integrateId: Id, codes: string[]) =>
  read<Tree>(`${integration(versionId, integrateId)}/tree?${levels('desiredHierarchy', codes)}`);

export const getDocModelTreeFloor = (...revision: Revision) => modelTree(revision, ['FLOOR']);

/** Components by category, family and type. */
export const getDocModelTreeBuild = (...revision: Revision) =>
  modelTree(revision, ['CATEGORY', 'FAMILY', 'FAMILY_TYPE']);

/** Floors with their rooms and areas. */
export const getDocModelFloors = (...[containerId, fileId, versionIndex, options]: Revision) =>
  readList<ModelFloor>(
    `${modelFile(containerId, fileId)}/floors`,
    { versionIndex, includeRoom: true, includeArea: true },
    options,
  );

export const getDocModelDrawings = (...[containerId, fileId, versionIndex, options]: Revision) =>
  readList<DrawingSheet>(`${modelFile(containerId, fileId)}/drawings`, { versionIndex }, options);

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
