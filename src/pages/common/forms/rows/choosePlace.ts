import type { Id } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import { PageType } from '../../preview/pageTypes';

/** A point on a drawing. */
export interface DrawingPoint {
  drawingKdocFileId?: Id | null;
  drawingName?: string | null;
  drawingPositionX?: number | null;
  drawingPositionY?: number | null;
  [member: string]: unknown;
}

/** An element of a model. */
export interface ModelElement {
  kdocFileId?: Id | null;
  elementId?: Id | null;
  elementName?: string | null;
  buildingId?: Id | null;
  buildingName?: string | null;
  markerInfo?: unknown;
  [member: string]: unknown;
}

const pageTypeFor = (isChosen: boolean) =>
  isChosen ? PageType.PAGE_TYPE_EDIT_QUALITY : PageType.PAGE_TYPE_NEW_QUALITY;

/** Lets the user mark a point on a drawing. The page answers through `storage.bimFileChooseCallback`. */
export function chooseBlueprintFromQualityNew(
  navigation: MaybeNavigator,
  point: DrawingPoint,
  createExtra?: unknown,
): void {
  const isChosen = !!point.drawingKdocFileId;
  storage.pushNext(navigation, 'RelevantBlueprintPage', {
    relevantData: { pageType: pageTypeFor(isChosen), createExtra },
    relevantFile: isChosen ? { ...point, name: point.drawingName } : undefined,
  });
}

/** Lets the user choose an element of the project's model, beginning in the building that it names. */
export function chooseModelFromQualityNew(
  navigation: MaybeNavigator,
  element: ModelElement,
  selectedSegment?: unknown,
  createExtra?: unknown,
): void {
  const { buildingId, buildingName } = element;
  const isChosen = !!element.elementId;
  storage.pushNext(navigation, 'RelevantModlePage', {
    relevantData: { pageType: pageTypeFor(isChosen), buildingId, buildingName, selectedSegment, createExtra },
    relevantFile: isChosen ? element : undefined,
  });
}
