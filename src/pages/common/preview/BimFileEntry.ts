import type { Id } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import { PageType } from './pageTypes';

interface IntegratedPlace {
  baseUrl?: string;
  containerId?: Id;
  integrateId?: Id;
  elementId?: Id;
  position?: unknown;
  positionCoordinate?: unknown;
  versionId?: Id;
}

/** Gives the points that stand on a drawing already. */
type LoadDots = (projectId: Id, fileId: Id) => Promise<unknown>;

/** Opens drawings and models to choose or to show a place in them. */
export const BimFileEntry = {
  PageType,

  /**
   * A form's drawing field chooses a point that can be taken away again; without `choose` the point of a measurement
   * is placed. The page answers through `storage.bimFileChooseCallback`.
   */
  chooseBlueprintFromMeasurementNew(
    navigation: MaybeNavigator,
    drawingKdocFileId?: Id | null,
    name?: string | null,
    drawingPositionX?: number | null,
    drawingPositionY?: number | null,
    choose = false,
    loadDotsData: LoadDots | null = null,
  ): void {
    const relevantFile = name ? { drawingKdocFileId, name, drawingPositionX, drawingPositionY } : undefined;
    const placing = name ? PageType.PAGE_TYPE_EDIT_MEASUREMENT : PageType.PAGE_TYPE_NEW_MEASUREMENT;
    storage.pushNext(navigation, 'RelevantBlueprintPage', {
      relevantData: { pageType: choose ? PageType.PAGE_TYPE_CHOOSE_MEASUREMENT : placing },
      relevantFile,
      ...(choose ? { needDelete: !!name } : { loadDotsData }),
    });
  },

  /** Shows an element of an integrated model. */
  showIntegrationModelFromDetail(navigation: MaybeNavigator, place: IntegratedPlace): void {
    const { baseUrl, containerId, integrateId, elementId, position, positionCoordinate, versionId } = place;
    storage.pushNext(navigation, 'RelevantIntegrateModelPage', {
      relevantData: { pageType: PageType.PAGE_TYPE_DETAIL, baseUrl },
      relevantFile: {
        workspaceId: containerId,
        versionIndex: versionId,
        elementId,
        integrateId,
        name: ' ',
        markerInfo: { position, positionCoordinate },
      },
      readOnly: true,
    });
  },
};
