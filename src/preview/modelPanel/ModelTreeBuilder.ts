/*
 * Loads the trees, floors and drawings of one model file for the shared tree builder. Each list
 * needs a revision, which is either given or looked up once and shared by the loaders. The list
 * then comes from the downloaded package if the server is out of reach and the package has it,
 * otherwise from a request whose answer is also handed to the package. When the floor tree
 * arrives, the builder isolates the wanted floor or restores the filter.
 */
import { DOCTYPE_MODEL, docTypeToBaseUrl } from '#/core/constants';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { ModelTreeManager } from '#/offline/models';
import { getDocsFilesMeta } from '#/services/documents';
import { getDocModelDrawings, getDocModelFloors, getDocModelTreeBuild, getDocModelTreeFloor } from '#/services/models';
import { reachesServer } from '#/transport/network/connection';
import { itemsOf, type TreeData, type TreeList } from './treeData';
import { TreeBuilder } from './trees/TreeBuilder';
import { showTreePanel } from './trees/TreePanel';
import { modelTabs } from './trees/tabs';

/** The latest revision, for a viewer that does not know which one it shows. */
const findVersionIndex = async (containerId: Id, fileId: Id): Promise<Id> => {
  const base = docTypeToBaseUrl(DOCTYPE_MODEL);
  return (await getDocsFilesMeta(storage.loadProject(), containerId, fileId, base)).versionIndex ?? 1;
};

const loadersOf = (containerId: Id, fileId: Id, versionIndex?: Id | null) => {
  // A falsy index, such as null or 0, counts as unknown and leads to the lookup.
  let revision = versionIndex ? Promise.resolve(versionIndex) : undefined;
  const findRevision = (): Promise<Id> => {
    // Storing the promise rather than its result lets loaders that start together share one
    // request. A failure clears it, so callers already waiting get the error and the next call
    // asks again.
    revision ??= findVersionIndex(containerId, fileId).catch((error) => {
      revision = undefined;
      throw error;
    });
    return revision;
  };
  type File = [containerId: Id, fileId: Id, versionIndex: Id];

  /** Loads a list from the server, or without a network from the downloaded package. */
  const loader =
    <List extends TreeList>(list: List, ask: (...file: File) => Promise<TreeData[List] | undefined>) =>
    async (): Promise<TreeData[List] | undefined> => {
      const file: File = [containerId, fileId, await findRevision()];
      const trees = new ModelTreeManager();
      if (!reachesServer()) {
        const kept: Partial<TreeData> = (await trees.getModelTreeData(...file)) ?? {};
        // An empty kept list is returned too, since only a missing one is falsy. If the list is
        // missing, the request below is tried even without a network.
        if (kept[list]) return kept[list];
      }
      const found = (await ask(...file)) ?? [];
      // Not awaited, and a failure is only logged, so a problem with keeping the list does not
      // stop it from being shown.
      trees.complete({ [list]: found }, ...file).catch((error) => logError('trees of a package', error));
      return found as TreeData[List];
    };

  return {
    treeFloorList: loader('treeFloorList', async (...file) => itemsOf(await getDocModelTreeFloor(...file))),
    treeBuildList: loader('treeBuildList', async (...file) => itemsOf(await getDocModelTreeBuild(...file))),
    floorList: loader('floorList', (...file) => getDocModelFloors(...file)),
    drawingList: loader('drawingList', (...file) => getDocModelDrawings(...file)),
  };
};

/** The trees, rooms and drawings of a single model. */
export class ModelTreeBuilder extends TreeBuilder {
  /**
   * Set once the wanted floor has been isolated, so that later loads do not override the user's
   * filter.
   */
  private isLocated = false;

  constructor(
    containerId: Id,
    fileId: Id,
    name = '',
    versionIndex?: Id | null,
    private readonly selectedFloor?: { id?: Id; modelFloorId?: Id } | null,
  ) {
    super(name, loadersOf(containerId, fileId, versionIndex));
  }

  showTree(): void {
    showTreePanel(this, modelTabs);
  }

  override setTreeData(data: Partial<TreeData>): void {
    // The data must be stored first, because `locateFloor` reads the floors from the state. Data
    // without a floor tree leaves the filter alone.
    super.setTreeData(data);
    if (data.treeFloorList) this.locateFloor();
  }

  /**
   * After the first load, shows only the floor for which the model was opened. After a reload, applies the user's
   * filter again.
   */
  locateFloor(): void {
    const floors = this.getState().data.treeFloorList;
    // With floors 1, 2 and 3 and floor 2 wanted, 1 and 3 are hidden. If the wanted floor is not in
    // the list, `isLocated` stays false, so a later list can still match.
    const wanted = floors?.find(({ id }) => sameId(id, this.selectedFloor?.modelFloorId));
    if (wanted && !this.isLocated) {
      this.isLocated = true;
      this.setHidden(floors?.filter((floor) => floor !== wanted) ?? [], true);
    } else {
      this.filterAgain();
    }
  }
}
