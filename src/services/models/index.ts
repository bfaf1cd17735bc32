import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { reachesServer } from '#/transport/network/connection';
import type { JsonReply } from '#/transport/request';
import * as api from './api';

export * from './api';

type Properties = { data?: api.ElementProperties };

/** A stored reply. Older ones may be empty. */
type Copy<T> = Promise<{ data?: T } | undefined>;

/**
 * The downloaded data of models. The offline store is a layer above the services, and the client assigns this at its
 * start.
 */
export interface StoredModels {
  getModelElementProperty(projectId: Id, versionId: Id | undefined, fileId: Id, elementId: Id): Copy<Properties>;
  searchModuleBlueprint(
    projectId: Id,
    versionId: Id,
    name: string,
    suffix: string,
    isModel: boolean,
  ): Promise<JsonReply<{ name: string }[]>>;
}

const replyOf = async <T>(copy: Copy<T>): Promise<JsonReply<T> | undefined> => {
  const data = (await copy)?.data;
  return data && { data };
};

export const storedModelSlots: StoredModels = {
  getModelElementProperty: async () => undefined,
  searchModuleBlueprint: async () => ({ data: [] }),
};

/** The element that the user chose last. */
interface ChosenElement {
  name: string;
  fileId?: Id;
  elementId?: Id;
}

const chosenElement = (fileId: Id, elementId: Id): JsonReply<Properties> | undefined => {
  const chosen: ChosenElement | undefined = storage.getElementName();
  const isIt = chosen && sameId(chosen.fileId, fileId) && sameId(chosen.elementId, elementId);
  return isIt ? { data: { data: { name: chosen.name } } } : undefined;
};

/** Without a network, the downloaded properties, or only the name if the element was selected last. */
export const getModelElementProperty: typeof api.getModelElementProperty = async (...element) => {
  if (reachesServer()) return api.getModelElementProperty(...element);
  const [, , fileId, elementId] = element;
  return (await replyOf(storedModelSlots.getModelElementProperty(...element))) ?? chosenElement(fileId, elementId);
};

export const getModelHistoryElementProperty: typeof api.getModelElementProperty = (...element) =>
  reachesServer()
    ? api.getModelElementProperty(...element)
    : replyOf(storedModelSlots.getModelElementProperty(...element));

/** Always asks the server. */
export const getModelElementPropertyInfo = api.getModelAttribute;

/** Searches the models or drawings of a version by name. Without a network, searches the downloaded ones. */
export const searchModuleBlueprint = (projectId: Id, versionId: Id, name: string, suffix: string, isModel = false) => {
  if (!reachesServer()) {
    return storedModelSlots.searchModuleBlueprint(projectId, versionId, name, suffix, isModel);
  }
  return (isModel ? api.searchModel : api.searchBlueprint)(projectId, versionId, name, suffix, isModel);
};
