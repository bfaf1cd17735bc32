import { drawnFloors, modelOf } from '.';
import { boundsOf } from './elements';

/** On the middle of the outer face of an element. */
export function onElement(fileId: string, elementId: string) {
  const element = modelOf(fileId)?.elements.find(({ id }) => id === elementId);
  if (!element) throw new Error(`${fileId} has no element ${elementId}`);
  const { min, max } = boundsOf(element.solids);
  const between = (a: number, b: number) => Math.round((a + b) * 500) / 1000;
  const middle = { x: between(min.x, max.x), y: min.y, z: between(min.z, max.z) };
  return {
    kdocFileId: fileId,
    elementId,
    elementName: element.name,
    position: '{}',
    positionCoordinate: JSON.stringify(middle),
  };
}

export function onDrawing(fileId: string, x: number, y: number) {
  if (!drawnFloors[fileId]) throw new Error(`there is no drawing ${fileId}`);
  return {
    drawingKdocFileId: fileId,
    drawingName: '一层平面图.dwg',
    drawingPositionX: x,
    drawingPositionY: y,
  };
}

/** Gives bills their places on models and drawings, by their ids. */
export const placed = <Bill extends { id: number }>(bills: Bill[], places: Record<number, object>): Bill[] =>
  bills.map((bill) => ({ ...bill, ...places[bill.id] }));
