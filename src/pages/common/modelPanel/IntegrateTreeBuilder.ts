/*
 * Supplies the tree browser of an integrated model with its tabs and with loaders bound to one
 * container and one integration. The base class keeps what the loaders bring in its state, and
 * opening a drawing reads the drawing list back from there to find the file it belongs to.
 */
import { type Id, sameId } from '#/core/ids';
import type { MaybeNavigator } from '#/core/session';
import {
  getIntegrationsDrawings,
  getIntegrationsFiles,
  getIntegrationsFloors,
  getIntegrationsTreeFloor,
  getIntegrationsTreeSpecialty,
  getIntegrationsTreeSystem,
} from '#/services/models';
import { requireData } from '#/services/request';
import { openModelDrawing } from '../preview/openModelDrawing';
import { TreeBuilder } from './TreeBuilder';
import { groupFiles } from './treeData';
import { integratedTabs } from './trees/tabs';

/** What there is to browse and to hide of the models of a building that are shown as one. */
export class IntegrateTreeBuilder extends TreeBuilder {
  constructor(containerId: Id, integrateId: Id, buildingName = '') {
    const model = [containerId, integrateId] as const;
    // The loaders are only handed over here, and no request goes out until one is called.
    super(buildingName, {
      tabs: integratedTabs,
      loaders: {
        treeFloorList: async () => requireData(await getIntegrationsTreeFloor(...model)).items,
        treeSpecialtyList: async () => requireData(await getIntegrationsTreeSpecialty(...model)).items,
        treeSystemList: async () => requireData(await getIntegrationsTreeSystem(...model)).items,
        // An answer without files becomes an empty list before it is grouped.
        fileList: async () => groupFiles(requireData(await getIntegrationsFiles(...model)) ?? []),
        floorList: async () => requireData(await getIntegrationsFloors(...model)),
        drawingList: async () => requireData(await getIntegrationsDrawings(...model)),
      },
    });
  }

  readonly showIntegrateTree = this.showTree;

  /** What was hidden before the page loaded anew is hidden again. */
  locateFloor(): void {
    this.filterAgain();
  }

  /** Opens a drawing for which the page has made a token. */
  showModelDrawing(
    navigation: MaybeNavigator,
    { viewToken, name, viewId }: { viewToken?: string; name: string; viewId: Id },
    offlineUrl?: string,
    pageName?: string,
  ): void {
    const drawings = this.getState().data.drawingList ?? [];
    // Entries without a fileId are passed over. If the list has not been loaded or no sheet has
    // this view, fileId stays an empty string and the drawing is still opened by its token.
    const file = drawings.find(
      (entry) => 'fileId' in entry && entry.drawingSheets?.some(({ viewInfo }) => sameId(viewInfo.id, viewId)),
    );
    const fileId = file && 'fileId' in file ? file.fileId : '';
    openModelDrawing(navigation, viewToken, name, viewId, fileId, offlineUrl, pageName);
  }
}
