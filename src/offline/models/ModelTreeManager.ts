import type { Id } from '#/core/ids';
import { exists, readFile, writeFile } from '#/platform/storage/files';
import type { DrawingSheet, ModelFloor, ModelTreeNode } from '#/services/models';
import { ModelManagerBase } from './ModelManagerBase';
import { packageKey, treesOf } from './Packages';

/** The lists in the panel of a model. A list that could not be loaded is missing. */
export interface ModelTrees {
  treeFloorList?: ModelTreeNode[];
  treeBuildList?: ModelTreeNode[];
  floorList?: ModelFloor[];
  drawingList?: DrawingSheet[];
}

/** The trees of the models on the device. They are downloaded and deleted with the packages. */
export class ModelTreeManager {
  private static latest: Promise<void> = Promise.resolve();
  private readonly packages = new ModelManagerBase();

  private async find(containerId: Id, fileId: Id, versionIndex: Id): Promise<string | undefined> {
    const folder = await this.packages.findFolder(packageKey(fileId, containerId, versionIndex));
    const file = folder && treesOf(folder);
    return file && (await exists(file)) ? file : undefined;
  }

  async getModelTreeData(...model: [containerId: Id, fileId: Id, versionIndex: Id]): Promise<ModelTrees | null> {
    const file = await this.find(...model);
    return file ? JSON.parse(await readFile(file)) : null;
  }

  /**
   * Adds the lists that the download of the package could not load. They arrive together and share one file, so they
   * are written one after the other.
   */
  complete(found: ModelTrees, ...model: [containerId: Id, fileId: Id, versionIndex: Id]): Promise<void> {
    const added = ModelTreeManager.latest.then(() => this.add(found, ...model));
    ModelTreeManager.latest = added.catch(() => undefined);
    return added;
  }

  private async add(found: ModelTrees, ...model: [containerId: Id, fileId: Id, versionIndex: Id]): Promise<void> {
    const file = await this.find(...model);
    const known: ModelTrees = file ? JSON.parse(await readFile(file)) : {};
    if (file && Object.keys(found).some((list) => !(list in known))) {
      await writeFile(file, JSON.stringify({ ...found, ...known }));
    }
  }
}
