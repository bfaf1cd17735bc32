import type { DrawingSheet, IntegratedDrawings, IntegratedFile, ModelFloor, ModelTreeNode } from '#/services/models';

/** A part of the model that the user can hide or show. */
export interface CheckNode extends ModelTreeNode {
  items?: CheckNode[];
  /** Id by which the viewer's page identifies a file of an integrated model. */
  sceneId?: string;
}

/** The lists that a model's panel shows. */
export interface TreeData {
  treeFloorList: CheckNode[];
  treeBuildList: CheckNode[];
  treeSpecialtyList: CheckNode[];
  treeSystemList: CheckNode[];
  fileList: CheckNode[];
  /** Floors with their rooms and areas. */
  floorList: ModelFloor[];
  drawingList: (DrawingSheet | IntegratedDrawings)[];
}

export type TreeList = keyof TreeData;

/** The top level of a tree. An empty reply is an empty tree. */
export const itemsOf = (tree?: { items?: CheckNode[] }): CheckNode[] | undefined => tree?.items;

const sceneId = ({ databagId, linkedBy, fileId }: IntegratedFile): string => `${databagId}.${linkedBy?.[0] ?? fileId}`;

/** Groups the files of an integrated model by specialty. */
export const groupFiles = (files: readonly IntegratedFile[]): CheckNode[] => {
  const groups = new Map<string, CheckNode[]>();
  for (const file of files) {
    const { specialty = '', fileId, fileName } = file;
    const group = groups.get(specialty) ?? [];
    groups.set(specialty, [...group, { id: fileId, name: fileName, type: 'file', sceneId: sceneId(file) }]);
  }
  return [...groups].map(([name, items], index): CheckNode => ({ id: index, name, items }));
};
