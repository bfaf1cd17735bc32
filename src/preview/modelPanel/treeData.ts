import type { DrawingSheet, IntegratedDrawings, IntegratedFile, ModelFloor, ModelTreeNode } from '#/services/models';

/** Something that the user hides or shows. */
export interface CheckNode extends ModelTreeNode {
  items?: CheckNode[];
  /** Under which the page knows a file of an integrated model. */
  sceneId?: string;
}

/** What can be said about a model. */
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

/** What stands at the top of a tree. An empty answer is an empty tree. */
export const itemsOf = (tree?: { items?: CheckNode[] }): CheckNode[] | undefined => tree?.items;

const sceneId = ({ databagId, linkedBy, fileId }: IntegratedFile): string => `${databagId}.${linkedBy?.[0] ?? fileId}`;

/** The files of an integrated model under their specialties. */
export const groupFiles = (files: readonly IntegratedFile[]): CheckNode[] => {
  const groups = new Map<string, CheckNode[]>();
  for (const file of files) {
    const { specialty = '', fileId, fileName } = file;
    const group = groups.get(specialty) ?? [];
    groups.set(specialty, [...group, { id: fileId, name: fileName, type: 'file', sceneId: sceneId(file) }]);
  }
  return [...groups].map(([name, items], index): CheckNode => ({ id: index, name, items }));
};
