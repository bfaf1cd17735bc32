import { type Id, sameId } from '#/core/ids';
import { recordIn } from '#/preview/pageCalls';
import type { Marker } from '#/preview/places';
import type { PlacedFile } from './params';

/** The element or point that the user touched last. */
export interface Selection {
  /** The model's name for the floor of the element. */
  levelName?: string;
  elementId?: Id | null;
  elementName?: string | null;
  markerInfo?: Marker | null;
  /** The touched point of the element. */
  worldPosition?: unknown;
  /** The point on a drawing. */
  drawingPositionX?: number | null;
  drawingPositionY?: number | null;
}

/** Treats an empty record as missing. Web modules return records as the server stores them, which is as JSON text. */
const filled = (value: unknown): object | undefined => {
  const record = recordIn(value);
  return record && Object.keys(record).length ? record : undefined;
};

/** The view of an element. A section cut from before is kept, unless the viewer sends another one. */
const markerOf = ({ elementId, markerInfo, worldPosition }: Selection, before: PlacedFile): Marker => {
  const earlier = before.markerInfo ?? {};
  const isSame = sameId(elementId, before.elementId);
  const position = filled(markerInfo?.position);
  const { sectionBoxState }: { sectionBoxState?: unknown } = filled(earlier.position) ?? {};
  const positionCoordinate =
    filled(markerInfo?.positionCoordinate) ??
    (isSame ? filled(earlier.positionCoordinate) : undefined) ??
    filled(worldPosition);
  const isCut = position && !('sectionBoxState' in position) && sectionBoxState;
  return { position: isCut ? { ...position, sectionBoxState } : position, positionCoordinate };
};

interface Room {
  name?: string;
  locateType?: string;
  min?: { x: number; y: number };
  max?: { x: number; y: number };
}

/** The room that the user looked into, unless the touched point lies outside it. */
export const roomOf = ({ markerInfo }: Selection): string | undefined => {
  const { sectionBoxState: room }: { sectionBoxState?: Room | null } = Object(markerInfo?.position);
  if (room?.locateType !== 'room') return undefined;
  const { x, y }: { x?: number; y?: number } = Object(markerInfo?.positionCoordinate);
  const { min, max } = room;
  const isBeside =
    min && max && x !== undefined && y !== undefined && (x < min.x || x > max.x || y < min.y || y > max.y);
  return isBeside ? undefined : room.name;
};

/** The chosen element, as forms expect it. */
export const chosenElement = (file: PlacedFile, selection: Selection): PlacedFile => {
  const { elementId } = selection;
  const elementName = selection.elementName ?? (sameId(elementId, file.elementId) ? file.elementName : undefined);
  return { ...file, elementId, elementName, markerInfo: markerOf(selection, file) };
};

/** The chosen point, as forms expect it. */
export const chosenPoint = (file: PlacedFile, { drawingPositionX, drawingPositionY }: Selection): PlacedFile => ({
  ...file,
  drawingName: file.name,
  drawingPositionX,
  drawingPositionY,
});

/** The viewer sends two messages for a touch, in either order. Merge them, unless they name different elements. */
export const nextSelection = (before: Selection, next: Selection): Selection =>
  sameId(before.elementId, next.elementId) ? { ...before, ...next } : next;
