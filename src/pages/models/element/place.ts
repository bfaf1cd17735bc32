import { type Id, sameId } from '#/core/ids';
import type { Marker } from '#/pages/common/preview/BimFileEntry';
import type { PlacedFile } from './params';

/** What the user has touched last. */
export interface Selection {
  elementId?: Id | null;
  elementName?: string | null;
  markerInfo?: Marker | null;
  /** Where on the element. */
  worldPosition?: unknown;
  /** The point on a drawing. */
  drawingPositionX?: number | null;
  drawingPositionY?: number | null;
}

/** An empty record stands for none. */
const filled = (value: unknown): unknown => (value && Object.keys(value).length ? value : undefined);

/** From where the element is seen. What was cut away of the model before stays cut away. */
const markerOf = ({ elementId, markerInfo, worldPosition }: Selection, before: PlacedFile): Marker => {
  const earlier = before.markerInfo ?? {};
  const isSame = sameId(elementId, before.elementId);
  const position = filled(markerInfo?.position) as { sectionBoxState?: unknown } | undefined;
  const { sectionBoxState } = Object(earlier.position);
  const positionCoordinate =
    filled(markerInfo?.positionCoordinate) ??
    (isSame ? filled(earlier.positionCoordinate) : undefined) ??
    filled(worldPosition);
  const isCut = position && !position.sectionBoxState && sectionBoxState;
  return { position: isCut ? { ...position, sectionBoxState } : position, positionCoordinate };
};

/** The chosen element as forms take it. */
export const chosenElement = (file: PlacedFile, selection: Selection): PlacedFile => {
  const { elementId } = selection;
  const elementName = selection.elementName ?? (sameId(elementId, file.elementId) ? file.elementName : undefined);
  return { ...file, elementId, elementName, markerInfo: markerOf(selection, file) };
};

/** The chosen point as forms take it. */
export const chosenPoint = (file: PlacedFile, { drawingPositionX, drawingPositionY }: Selection): PlacedFile => ({
  ...file,
  drawingName: file.name,
  drawingPositionX,
  drawingPositionY,
});

/** A press on an element comes as two messages, in either order; only another element begins anew. */
export const nextSelection = (before: Selection, said: Selection): Selection =>
  sameId(before.elementId, said.elementId) ? { ...before, ...said } : said;
