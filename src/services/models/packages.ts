import type { Id } from '#/core/ids';
import { readList } from '#/transport/ask';
import { isClientOffline } from '#/transport/network/connection';
import { query } from '#/transport/query';
import { type RequestOptions, requestJSON } from '#/transport/request';

/** The state of a file's offline package on the server. */
interface PackageState {
  /** "success" when the package can be downloaded. */
  status?: string;
  databagVersion?: Id;
}

/** The server's reply about a package. `message` is "success" if it has accepted the order. */
interface PackageReply {
  message?: string;
  data?: PackageState;
}

const request = <T>(method: RequestOptions['method'], path: string, options: RequestOptions = {}) =>
  requestJSON<T>(path, { method, ...options });

/**
 * Packages are requested in the background. Being offline is therefore no error, and the project's offline mode is
 * ignored.
 */
const inBackground = async <T>(method: RequestOptions['method'], path: string) =>
  isClientOffline() ? null : request<T>(method, path, { forceFetch: true });

const packagesOf = (versionId: Id) => `/kelvo/model/offline/data/${versionId}/files`;

/** Orders the offline package of a file. */
export const createModelOfflineZip = (fileId: Id, versionId: Id) =>
  inBackground<PackageReply>('PUT', `${packagesOf(versionId)}/${fileId}`);

export const getModelOfflineZipStatus = (fileId: Id, versionId: Id) =>
  inBackground<PackageReply>('GET', `${packagesOf(versionId)}/${fileId}`);

/** The address of a finished package. */
export const getModelOfflineZipAddress = (fileId: Id, databagVersion: Id, versionId: Id) =>
  inBackground<{ data?: string }>('GET', `${packagesOf(versionId)}?&${query({ fileId, databagVersion })}`);

/** A phase of the design, with the store of its files. */
export interface DesignPhase {
  name: string;
  code: string;
  baseUrl?: string;
}

/** The phases that have files of a type, such as "MODEL_FOR_MOBILE". */
export const loadAvailableDesignPhase = (entityTypes: readonly string[]) =>
  readList<DesignPhase>('/construct-model/designPhases', { entityTypes }, { kind: 'copyFirst' });

const integratedPackage = (integrateId: Id) => `/kelvo/model/offline/integrations/${integrateId}`;

/** The same three requests for an integrated model. */
export const createIntegrationOfflineData = (integrateId: Id) =>
  request<PackageReply>('PUT', integratedPackage(integrateId));

export const getIntegrationOfflineStatus = (integrateId: Id) =>
  request<PackageReply>('GET', integratedPackage(integrateId));

export const getIntegrationOfflineAddress = (integrateId: Id, databagVersion: Id) =>
  request<{ data?: string }>('GET', `${integratedPackage(integrateId)}/address?${query({ databagVersion })}`);
