import { type Id, sameId } from '#/core/ids';
import type { Marker } from '#/preview/BimFileEntry';
import { recordIn } from '#/preview/pageCalls';
import type { PlacedFile } from './params';

/** What the user has touched last. */
export interface Selection {
  /** What the model calls the floor of the element. */
  levelName?: string;
  elementId?: Id | null;
  elementName?: string | null;
  markerInfo?: Marker | null;
  /** Where on the element. */
  worldPosition?: unknown;
  /** The point on a drawing. */
  drawingPositionX?: number | null;
  drawingPositionY?: number | null;
}

/** An empty record stands for none. Web modules hand records back as the server keeps them, which is as texts. */
const filled = (value: unknown): object | undefined => {
  const record = recordIn(value);
  return record && Object.keys(record).length ? record : undefined;
};

/** From where the element is seen. What was cut away of the model before stays so, unless the page says otherwise. */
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

/** The room into which the user looked, unless he has touched something beside it. */
export const roomOf = ({ markerInfo }: Selection): string | undefined => {
  const { sectionBoxState: room }: { sectionBoxState?: Room | null } = Object(markerInfo?.position);
  if (room?.locateType !== 'room') return undefined;
  const { x, y }: { x?: number; y?: number } = Object(markerInfo?.positionCoordinate);
  const { min, max } = room;
  const isBeside =
    min && max && x !== undefined && y !== undefined && (x < min.x || x > max.x || y < min.y || y > max.y);
  return isBeside ? undefined : room.name;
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
