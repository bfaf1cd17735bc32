/*
 * Turns an element of a demo model, or a point on a drawing, into the fields that place a bill
 * there. onElement does the lookup and the geometry; onIntegration finds which file of the
 * integrated model holds the element and renames what onElement returns. Unknown ids throw, so a
 * wrong reference in the demo data fails loudly. The results are meant to be spread into bills by
 * placed, where they override fields of the same name.
 */
import { drawnFloors, integrations, modelOf } from '.';
import { boundsOf } from './elements';

/** A marker in the middle of an element's outer face. */
export function onElement(fileId: string, elementId: string) {
  const element = modelOf(fileId)?.elements.find(({ id }) => id === elementId);
  if (!element) throw new Error(`${fileId} has no element ${elementId}`);
  const { min, max } = boundsOf(element.solids);
  // The mean, rounded to three decimals: (a + b) / 2 * 1000 equals (a + b) * 500. From 0.8 to 17.2
  // that gives 9000 / 1000 = 9.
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

/** The same for an element of an integrated model. */
export function onIntegration(integrateId: string, elementId: string) {
  const integration = integrations.find((one) => one.integrateId === integrateId);
  // The files are searched in the order of fileIds, so the first one that has the id wins.
  const fileId = integration?.fileIds.find((id) => modelOf(id)?.elements.some((one) => one.id === elementId));
  if (!integration || !fileId) throw new Error(`${integrateId} has no element ${elementId}`);
  const { elementName, position, positionCoordinate } = onElement(fileId, elementId);
  return {
    containerId: integration.versionId,
    integrationModelKdocFileId: integrateId,
    integrationModelVersion: integration.versionId,
    integrationModelName: integration.name,
    integrationModelElementId: elementId,
    integrationModelElementName: elementName,
    integrationModelPosition: position,
    integrationModelPositionCoordinate: positionCoordinate,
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

/** Adds positions on models and drawings to bills, by the bills' ids. */
export const placed = <Bill extends { id: number }>(bills: Bill[], places: Record<number, object>): Bill[] =>
  bills.map((bill) => ({ ...bill, ...places[bill.id] }));
