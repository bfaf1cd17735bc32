import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { recordIn } from '#/pages/common/preview/pageCalls';
import { getModelHistoryElementProperty } from '#/services/models';
import type { Dot } from './kinds';

type Point = { x: number; y: number; z: number };

const pointIn = (value: unknown): Point | undefined => {
  const point = recordIn<Point>(value);
  return typeof point?.x === 'number' ? point : undefined;
};

/** The middle of an element, on its top. */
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

/** A dot as the viewer of models takes it. One that has no point of its own stands on its element. */
const placed = async (dot: Dot, versionId: Id, fileId: Id): Promise<object | undefined> => {
  const own = pointIn(dot.positionCoordinate);
  const point = own ?? (dot.elementId ? await topOf(versionId, fileId, dot.elementId) : undefined);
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

/** All that have a place in the model. */
export const placeDots = async (dots: readonly Dot[], versionId: Id, fileId: Id): Promise<object[]> =>
  (await Promise.all(dots.map((dot) => placed(dot, versionId, fileId)))).filter((dot) => !!dot);

/** The records of each element. */
export const byElement = (dots: readonly Dot[]): Record<string, Dot[]> => {
  const groups: Record<string, Dot[]> = {};
  for (const dot of dots) {
    if (!dot.elementId) continue;
    const key = String(dot.elementId);
    groups[key] = [...(groups[key] ?? []), dot];
  }
  return groups;
};
