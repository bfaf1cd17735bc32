import type { Id } from '#/core/ids';
import { exists, readFile } from '#/platform/files';
import type { DrawingSheet, ModelFloor, ModelTreeNode } from '#/services/models';
import { ModelManagerBase } from './ModelManagerBase';
import { packageKey, treesOf } from './Packages';

/** What the panel of a model lists. */
export interface ModelTrees {
  treeFloorList: ModelTreeNode[];
  treeBuildList: ModelTreeNode[];
  floorList: ModelFloor[];
  drawingList: DrawingSheet[];
}

/** The trees of the models on the device. They came with the packages and go with them. */
export class ModelTreeManager {
  private readonly packages = new ModelManagerBase();

  async getModelTreeData(containerId: Id, fileId: Id, versionIndex: Id): Promise<ModelTrees | null> {
    const folder = await this.packages.findFolder(packageKey(fileId, containerId, versionIndex));
    const file = folder && treesOf(folder);
    return file && (await exists(file)) ? JSON.parse(await readFile(file)) : null;
  }
}
