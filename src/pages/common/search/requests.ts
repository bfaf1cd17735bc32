import { DOCTYPE_MODEL, docTypeToBaseUrl } from '#/core/constants';
import type { Id } from '#/core/ids';
import type { Page } from '#/services/api/projects';
import { query } from '#/services/query';
import { requestJSON } from '#/services/request';

const fuzzy = (list: string) => (projectId: Id, keywords: string, page: number, size: number) =>
  requestJSON<Page<{ id: Id }>>(`/quality/${projectId}/${list}/fuzzyMatchResults?${query({ keywords, page, size })}`, {
    method: 'GET',
  });

/** Quality bills in which a word occurs. */
export const searchQualityData = fuzzy('qualityInventory');
/** Acceptances of materials and devices in which a word occurs. */
export const searchEquipmentData = fuzzy('facilityAcceptance');

/** Model files of a version by name, or drawings. The server marks the place of the word in their names. */
export const searchModuleBlueprint = (projectId: Id, versionId: Id, name: string, suffix: string, isModel = false) =>
  requestJSON<{ name: string }[]>(
    `${docTypeToBaseUrl(DOCTYPE_MODEL)}/${projectId}/docs/versions/${versionId}/files/search?${query({ name, suffix, isModel })}`,
    { method: 'GET' },
  );
