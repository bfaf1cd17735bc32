import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { ownTopic } from '#/platform/events';
import { recordIn } from '#/preview/pageCalls';
import { getModelHistoryElementProperty } from '#/services/models';
import type { Dot } from './kinds';
import type { PlacedFile } from './params';

/** Sends the records of each place to open lists, after the page of the file has loaded them. */
export const DOTS_CHANGED = ownTopic<[change: { historyMap: Record<string, Dot[]> }]>('model_checklist_change');

type Point = { x: number; y: number; z: number };

const pointIn = (value: unknown): Point | undefined => {
  const point = recordIn<Point>(value);
  return typeof point?.x === 'number' ? point : undefined;
};

/** The centre of an element's top. */
const topOf = async (versionId: Id, fileId: Id, elementId: Id): Promise<Point | undefined> => {
  try {
    const reply = await getModelHistoryElementProperty(storage.loadProject(), versionId, fileId, elementId);
    const { min, max }: { min?: Point; max?: Point } = Object(Object(reply?.data?.data).boundingBox);
    return min && max && { x: (max.x + min.x) / 2, y: (max.y + min.y) / 2, z: Math.max(max.z, min.z) };
  } catch (error) {
    logError('place of an element', error);
    return undefined;
  }
};

type PointOf = (elementId: Id) => Promise<Point | undefined>;

/** Converts a dot for the model viewer. A dot without a point of its own is placed on its element. */
const toViewerDot = async (dot: Dot, pointOf: PointOf): Promise<object | undefined> => {
  const own = pointIn(dot.positionCoordinate);
  const point = own ?? (dot.elementId ? await pointOf(dot.elementId) : undefined);
  if (!point) return undefined;
  return {
    ...dot,
    elementName: '',
    position: recordIn(dot.position),
    positionCoordinate: point,
    drawingPositionX: point.x,
    drawingPositionY: point.y,
    drawingPositionZ: point.z,
  };
};

/** Converts all dots that have a place in the model. */
export const placeDots = async (dots: readonly Dot[], versionId: Id, fileId: Id): Promise<object[]> => {
  const asked = new Map<Id, ReturnType<PointOf>>();
  const pointOf: PointOf = (elementId) => {
    const point = asked.get(elementId) ?? topOf(versionId, fileId, elementId);
    asked.set(elementId, point);
    return point;
  };
  return (await Promise.all(dots.map((dot) => toViewerDot(dot, pointOf)))).filter((dot) => !!dot);
};

/** Identifies a place that several records can share: an element of a model, or a point of a drawing. */
export const placeOfDot = ({ elementId, drawingPositionX: x, drawingPositionY: y }: Dot): string | undefined => {
  if (elementId) return String(elementId);
  return typeof x === 'number' ? `${x},${y}` : undefined;
};

/** Groups the records by their place. */
export const byPlace = (dots: readonly Dot[]): Record<string, Dot[]> => {
  const groups: Record<string, Dot[]> = {};
  for (const dot of dots) {
    const place = placeOfDot(dot);
    const group = place && groups[place];
    if (group) group.push(dot);
    else if (place) groups[place] = [dot];
  }
  return groups;
};

/** The place that a record already has, marked as selected so that the viewer shows it first. */
export const dotOf = (file: PlacedFile): Dot | undefined => {
  const { elementId, markerInfo, drawingPositionX: x, drawingPositionY: y } = file;
  if (typeof x === 'number') return { drawingPositionX: x, drawingPositionY: y ?? undefined, selected: true };
  return elementId ? { elementId, ...markerInfo, selected: true } : undefined;
};
