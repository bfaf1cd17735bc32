import type { Id } from '#/core/ids';
import { exists, readFile, writeFile } from '#/platform/storage/files';
import type { DrawingSheet, ModelFloor, ModelTreeNode } from '#/services/models';
import { ModelManagerBase } from './ModelManagerBase';
import { packageKey, treesOf } from './Packages';

/** What the panel of a model lists; what could not be had is missing. */
export interface ModelTrees {
  treeFloorList?: ModelTreeNode[];
  treeBuildList?: ModelTreeNode[];
  floorList?: ModelFloor[];
  drawingList?: DrawingSheet[];
}

/** The trees of the models on the device. They came with the packages and go with them. */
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

  /** Adds what was missing when the package came. The lists of a model arrive together, and share one file. */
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
