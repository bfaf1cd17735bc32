import { type DocType, toDocType } from '#/core/constants';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { OfflineProjectDataStore, storeVersions } from '#/offline/models';
import type { DocVersion } from '#/services/documents';
import { type DesignPhase, loadAvailableDesignPhase } from '#/services/models';
import { requireList } from '#/services/transport/request';

interface Stage extends DesignPhase {
  docType: DocType;
}

/** The stages of the design that have drawings, or models. */
export const fetchStage = async (type: string): Promise<Stage[]> => {
  const phases = requireList(await loadAvailableDesignPhase([`${type}_FOR_MOBILE`]));
  return phases.map((phase) => ({ ...phase, docType: toDocType(type) }));
};

/** The versions of a store, the newest first. Without a network those that the device knows. */
export const fetchVersion = async (baseUrl: string): Promise<readonly DocVersion[]> => {
  const projectId = storage.loadProject();
  try {
    return await storeVersions(projectId, baseUrl);
  } catch (error) {
    const known = await new OfflineProjectDataStore().getModelVersions(projectId, baseUrl);
    if (!known) throw error;
    logError('the versions of a store', error);
    return known;
  }
};
