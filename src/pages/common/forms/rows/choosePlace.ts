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

/** What a page that chooses a place answers: the place, and what it adds itself. */
export type AnswerPlace<Place> = (place: Place | null | undefined, extra?: unknown) => void;

const open = <Place>(
  navigation: MaybeNavigator,
  page: string,
  answer: AnswerPlace<Place>,
  relevantFile: object | undefined,
  relevantData: object,
) => {
  storage.bimFileChooseCallback = (place, extra) => answer(place as Place, extra);
  const pageType = relevantFile ? PageType.PAGE_TYPE_EDIT_QUALITY : PageType.PAGE_TYPE_NEW_QUALITY;
  storage.pushNext(navigation, page, { relevantData: { pageType, ...relevantData }, relevantFile });
};

/** Lets the user mark a point on one of the project's drawings. */
export const chooseDrawingPoint = (
  navigation: MaybeNavigator,
  point: DrawingPoint | null | undefined,
  createExtra: unknown,
  answer: AnswerPlace<DrawingPoint>,
): void => {
  const file = point?.drawingKdocFileId ? { ...point, name: point.drawingName } : undefined;
  open(navigation, 'RelevantBlueprintPage', answer, file, { createExtra });
};

/** Lets the user choose an element of the project's model, starting in the building at hand. */
export const chooseModelElement = (
  navigation: MaybeNavigator,
  element: ModelElement | null | undefined,
  context: { buildingId?: Id; buildingName?: string; selectedSegment?: unknown; createExtra?: unknown },
  answer: AnswerPlace<ModelElement>,
): void => open(navigation, 'RelevantModlePage', answer, element?.elementId ? element : undefined, context);
