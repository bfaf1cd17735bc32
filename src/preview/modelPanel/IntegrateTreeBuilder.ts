import { type Id, sameId } from '#/core/ids';
import type { PageName } from '#/core/pages';
import type { MaybeNavigator } from '#/core/session';
import {
  type DrawingSheet,
  getIntegrationsDrawings,
  getIntegrationsFiles,
  getIntegrationsFloors,
  getIntegrationsTreeFloor,
  getIntegrationsTreeSpecialty,
  getIntegrationsTreeSystem,
  type IntegratedDrawings,
} from '#/services/models';
import type { PreviewProps } from '../load/previewProps';
import { openModelDrawing } from '../openModelDrawing';
import { groupFiles, itemsOf } from './treeData';
import { TreeBuilder } from './trees/TreeBuilder';
import { showTreePanel } from './trees/TreePanel';
import { integratedTabs } from './trees/tabs';

/** What there is to browse and to hide of the models of a building that are shown as one. */
export class IntegrateTreeBuilder extends TreeBuilder {
  constructor(containerId: Id, integrateId: Id, buildingName = '') {
    const model = [containerId, integrateId] as const;
    super(buildingName, {
      treeFloorList: async () => itemsOf(await getIntegrationsTreeFloor(...model)),
      treeSpecialtyList: async () => itemsOf(await getIntegrationsTreeSpecialty(...model)),
      treeSystemList: async () => itemsOf(await getIntegrationsTreeSystem(...model)),
      fileList: async () => groupFiles((await getIntegrationsFiles(...model)) ?? []),
      floorList: () => getIntegrationsFloors(...model),
      drawingList: () => getIntegrationsDrawings(...model),
    });
  }

  readonly showIntegrateTree = (): void => showTreePanel(this, integratedTabs);
  readonly showTree = this.showIntegrateTree;
  private pressed?: IntegratedDrawings;

  override openDrawing(sheet: DrawingSheet, file?: IntegratedDrawings): void {
    this.pressed = file;
    super.openDrawing(sheet);
  }

  /** What was hidden before the page loaded anew is hidden again. */
  locateFloor(): void {
    this.filterAgain();
  }

  /** Opens a drawing for which the page has made a token. */
  showModelDrawing(
    navigation: MaybeNavigator,
    { viewToken, name, viewId }: { viewToken?: string; name: string; viewId: Id },
    offlineUrl?: string,
    pageName?: PageName,
    renewToken?: PreviewProps['renewToken'],
  ): void {
    const drawings = (this.getState().data.drawingList ?? []).flatMap((entry) => ('fileId' in entry ? entry : []));
    const holds = ({ drawingSheets = [] }: IntegratedDrawings) =>
      drawingSheets.some(({ viewInfo }) => sameId(viewInfo.id, viewId));
    // Files made from one template have drawings with equal ids: the one that the user pressed is meant.
    const file = drawings.find((entry) => entry === this.pressed && holds(entry)) ?? drawings.find(holds);
    const fileId = file?.fileId ?? '';
    openModelDrawing(navigation, viewToken, name, viewId, fileId, offlineUrl, pageName, renewToken);
  }
}
