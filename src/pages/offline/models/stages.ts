import { type DocType, docTypeToBaseUrl, toDocType } from '#/core/constants';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { OfflineProjectDataStore, storeVersions } from '#/offline/models';
import type { DocVersion } from '#/services/documents';
import { type DesignPhase, loadAvailableDesignPhase } from '#/services/models';
import { noNetworkError } from '#/transport/deadLine';
import { reachesServer } from '#/transport/network/connection';

interface Stage extends DesignPhase {
  docType: DocType;
}

/**
 * The design stages that have drawings or models. Offline, only the project's own stage, to which the downloaded files
 * belong.
 */
export const fetchStage = async (type: string): Promise<Stage[]> => {
  const docType = toDocType(type);
  const own: DesignPhase = { name: t('施工图'), code: type, baseUrl: docTypeToBaseUrl(docType) };
  const phases = await loadAvailableDesignPhase([`${type}_FOR_MOBILE`]).catch((error) => {
    if (reachesServer()) throw error;
    return [own];
  });
  return phases.map((phase) => ({ ...phase, docType }));
};

/** The versions of a store, newest first. Without a reply of the server, those that the device knows. */
export const fetchVersion = async (baseUrl: string): Promise<readonly DocVersion[]> => {
  const store = new OfflineProjectDataStore();
  try {
    if (!reachesServer()) throw noNetworkError();
    return await storeVersions(baseUrl, store);
  } catch (error) {
    const known = await store.getModelVersions(store.projectId, baseUrl);
    if (!known) throw error;
    logError('the versions of a store', error);
    return known;
  }
};
