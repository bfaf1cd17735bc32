/*
 * Finds the family of a model element through a chain of requests: the last successful integration
 * of the model version, the building's part in it, the file's id there, and at last the element's
 * properties. Each step depends on what was found before, and a gap ends the search with
 * undefined. Failures are logged and give undefined too, so callers don't have to handle a
 * rejection.
 */
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import type { ModelElement } from '#/preview/places';
import {
  buildingIdIntegrationsLastSuccess,
  getBimFileIdByKdocFileId,
  getIntegrationsElementProperty,
} from '#/services/models';

/** The family of an element. Measured items name the families for which they are meant. */
interface ElementType {
  elementTypeId: string;
  fullName: string;
}

const lookUp = async (element: ModelElement): Promise<ElementType | undefined> => {
  const { buildingId, kdocFileId, elementId } = element;
  // The element's own workspace id goes before the stored latest version.
  const versionId = (element.workspaceId as Id | undefined) ?? storage.getModelLatestVersionId();
  if (!versionId || !buildingId || !kdocFileId || !elementId) return undefined;
  const { modelIntegrationDetailInfoList: integrated = [] } = await buildingIdIntegrationsLastSuccess(
    storage.loadProject(),
    versionId,
  );
  const integrateId = integrated.find(({ sourceId }) => sameId(sourceId, buildingId))?.integrateId;
  const fileId = integrateId && (await getBimFileIdByKdocFileId(versionId, kdocFileId)).data;
  if (!fileId) return undefined;
  const { properties } = await getIntegrationsElementProperty(versionId, integrateId, elementId, buildingId, fileId);
  const items = properties?.find(({ group }) => group === '标准化')?.items;
  const textOf = (name: string) => String(items?.find(({ key }) => key === name)?.value ?? '');
  return items && { elementTypeId: textOf('family_guid'), fullName: textOf('family_name') };
};

/** Available only for elements in an integrated model. Without a family, all items are offered. */
export const getIntegrationElementType = async (element: ModelElement): Promise<ElementType | undefined> => {
  try {
    // The await matters: without it a rejection would pass the catch by.
    return await lookUp(element);
  } catch (error) {
    logError('family of an element', error);
    return undefined;
  }
};
