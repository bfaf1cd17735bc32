/*
 * Supplies the shared tree builder with the requests for one integrated model and finds the file
 * behind a drawing opened from it. The two ids are fixed at construction and passed to every
 * request. A tap on a drawing first stores its file in `pressed`; once there is a token for the
 * drawing, `showModelDrawing` uses that file to settle which one the drawing belongs to.
 */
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

/** The trees, rooms and drawings of a building's integrated model. */
export class IntegrateTreeBuilder extends TreeBuilder {
  constructor(containerId: Id, integrateId: Id, buildingName = '') {
    const model = [containerId, integrateId] as const;
    super(buildingName, {
      treeFloorList: async () => itemsOf(await getIntegrationsTreeFloor(...model)),
      treeSpecialtyList: async () => itemsOf(await getIntegrationsTreeSpecialty(...model)),
      treeSystemList: async () => itemsOf(await getIntegrationsTreeSystem(...model)),
      // A missing answer is grouped like an empty list.
      fileList: async () => groupFiles((await getIntegrationsFiles(...model)) ?? []),
      floorList: () => getIntegrationsFloors(...model),
      drawingList: () => getIntegrationsDrawings(...model),
    });
  }

  readonly showIntegrateTree = (): void => showTreePanel(this, integratedTabs);
  /**
   * Must stay below `showIntegrateTree`, because fields are set in order and this one copies the
   * other's value.
   */
  readonly showTree = this.showIntegrateTree;
  private pressed?: IntegratedDrawings;

  /**
   * Each call replaces `pressed`, also with undefined when no file is given, so an earlier tap
   * cannot influence a later drawing.
   */
  override openDrawing(sheet: DrawingSheet, file?: IntegratedDrawings): void {
    this.pressed = file;
    super.openDrawing(sheet);
  }

  /** Applies the filter again after the page was reloaded. */
  locateFloor(): void {
    this.filterAgain();
  }

  /** Opens a drawing for which the page has created a token. */
  showModelDrawing(
    navigation: MaybeNavigator,
    { viewToken, name, viewId }: { viewToken?: string; name: string; viewId: Id },
    offlineUrl?: string,
    pageName?: PageName,
    renewToken?: PreviewProps['renewToken'],
  ): void {
    // Keeps only the entries with a `fileId`. A list that is not loaded yet gives no candidates,
    // and the drawing is opened all the same.
    const drawings = (this.getState().data.drawingList ?? []).flatMap((entry) => ('fileId' in entry ? entry : []));
    // If files A and B both hold view 7, a tap on B picks B, and without a tap the first one, A,
    // is taken. The tapped file is matched by object identity, so once the list consists of new
    // objects, the first holder is taken again.
    const holds = ({ drawingSheets = [] }: IntegratedDrawings) =>
      drawingSheets.some(({ viewInfo }) => sameId(viewInfo.id, viewId));
    // Files made from the same template have drawings with equal ids, so prefer the file that the user has tapped.
    const file = drawings.find((entry) => entry === this.pressed && holds(entry)) ?? drawings.find(holds);
    const fileId = file?.fileId ?? '';
    openModelDrawing(navigation, viewToken, name, viewId, fileId, offlineUrl, pageName, renewToken);
  }
}
