import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import * as models from '#/services/models';
import type { JsonReply } from '#/services/request';
import { ModelManagerBase } from './ModelManagerBase';
import { packageKey } from './Packages';
import { ProjectTable } from './ProjectTable';

/** What the panel of a model lists. */
export interface ModelTrees {
  treeFloorList: models.ModelTreeNode[];
  treeBuildList: models.ModelTreeNode[];
  floorList: models.ModelFloor[];
  drawingList: models.DrawingSheet[];
}

/** One list that cannot be had leaves the others. */
const listOf = async <T, Entry>(
  request: Promise<JsonReply<T> | undefined>,
  read: (data: T) => Entry[] | undefined,
): Promise<Entry[]> => {
  try {
    const data = (await request)?.data;
    return (data && read(data)) ?? [];
  } catch (error) {
    logError('a tree of a model', error);
    return [];
  }
};

/** The trees of the models on the device, for each revision of a file. */
export class ModelTreeManager extends ProjectTable {
  constructor() {
    super('modelTrees');
  }

  update(containerId: Id, fileId: Id, versionIndex: Id, trees: ModelTrees): Promise<void> {
    return this.updateJson(packageKey(fileId, containerId, versionIndex), trees);
  }

  getModelTreeData(containerId: Id, fileId: Id, versionIndex: Id): Promise<ModelTrees | null> {
    return this.queryDataValueJson(packageKey(fileId, containerId, versionIndex));
  }

  /** The newest revision of a model on the device. */
  async getLatestVersionIndex(fileId: Id): Promise<number | undefined> {
    const [row] = (await new ModelManagerBase().packages()).ofFile(fileId);
    return row && Number(row.versionIndex);
  }

  /** Asks the server for the trees of a revision, to have them without a network. */
  async download(...file: [containerId: Id, fileId: Id, versionIndex: Id]): Promise<void> {
    const [treeFloorList, treeBuildList, floorList, drawingList] = await Promise.all([
      listOf(models.getDocModelTreeFloor(...file), ({ items }) => items),
      listOf(models.getDocModelTreeBuild(...file), ({ items }) => items),
      listOf(models.getDocModelFloors(...file), (floors) => floors),
      listOf(models.getDocModelDrawings(...file), (drawings) => drawings),
    ]);
    await this.update(...file, { treeFloorList, treeBuildList, floorList, drawingList });
  }
}
