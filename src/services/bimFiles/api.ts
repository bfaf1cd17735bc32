import type { Id } from '#/core/ids';
import { read, readList } from '#/transport/ask';
import { query } from '#/transport/query';
import type { DocItem } from '../documents/api';

/** A drawing, a model, or a folder of them. */
export interface BimFile extends DocItem {
  buildingId?: Id;
  buildingName?: string;
  specialtyCode?: string;
  specialtyName?: string;
  /** Identifies its thumbnail. */
  imgInfo?: { fileId: Id; versionId: Id; versionIndex?: number };
}

/** A module that contains drawings or models. */
export interface BimModule {
  code: string;
  name: string;
  /** The address of its versions. */
  extData?: { baseUrl?: string };
}

/** The modules of a kind, "DRAWING" or "MODEL", that the user may open. */
export const getAvailableModulesCode = (tags: string) =>
  read<{ moduleCodes?: string[] }>(`/uaa/auths/availableModules?${query({ tags })}`);

export const getDrawdingInfoWithModuleCode = (moduleCodes: readonly string[] = []) =>
  readList<BimModule>(`/app/modules?codes=${moduleCodes.map(encodeURIComponent).join(',')}`);

/** The contents of a folder, oldest first. */
export const getDocsRootChildrensWithFileId = (projectId: Id, versionId: Id, base: string, fileId: Id) => {
  const tail = query({
    fileId,
    withPrivilege: true,
    orderByType: 'time',
    order: 'asc',
    withTag: true,
    withFilePath: true,
  });
  return readList<BimFile>(`${base}/${projectId}/docs/versions/${versionId}/files/children?${tail}`);
};
