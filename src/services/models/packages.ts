import type { Id } from '#/core/ids';
import { isClientOffline } from '#/transport/network/connection';
import { query } from '#/transport/query';
import { type RequestOptions, requestJSON } from '#/transport/request';

/** How far the server is with a package that holds a file for use without a network. */
interface PackageState {
  /** "success" when the package can be downloaded. */
  status?: string;
  databagVersion?: Id;
}

/** The server's answer about a package: `message` is "success" when it has taken the order. */
interface PackageReply {
  message?: string;
  data?: PackageState;
}

const request = <T>(method: RequestOptions['method'], path: string, options: RequestOptions = {}) =>
  requestJSON<T>(path, { method, ...options });

/** Packages are asked for in the background, where being offline is no failure, and a project's mode no matter. */
const inBackground = async <T>(method: RequestOptions['method'], path: string) =>
  isClientOffline() ? null : request<T>(method, path, { forceFetch: true });

const packagesOf = (versionId: Id) => `/kelvo/model/offline/data/${versionId}/files`;

/** Has the server make the package of a file. */
export const createModelOfflineZip = (fileId: Id, versionId: Id) =>
  inBackground<PackageReply>('PUT', `${packagesOf(versionId)}/${fileId}`);

export const getModelOfflineZipStatus = (fileId: Id, versionId: Id) =>
  inBackground<PackageReply>('GET', `${packagesOf(versionId)}/${fileId}`);

/** Where a finished package lies. */
export const getModelOfflineZipAddress = (fileId: Id, databagVersion: Id, versionId: Id) =>
  inBackground<{ data?: string }>('GET', `${packagesOf(versionId)}?&${query({ fileId, databagVersion })}`);

/** A stage of the design, with the store that holds its files. */
export interface DesignPhase {
  name: string;
  code: string;
  baseUrl?: string;
}

/** The stages that have files of a kind, such as "MODEL_FOR_MOBILE". */
export const loadAvailableDesignPhase = (entityTypes: readonly string[]) =>
  request<DesignPhase[]>('GET', `/construct-model/designPhases?entityTypes=${entityTypes.join(',')}`, {
    useCache: true,
    isBasicData: true,
  });

const integratedPackage = (integrateId: Id) => `/kelvo/model/offline/integrations/${integrateId}`;

/** The same three for an integrated model. */
export const createIntegrationOfflineData = (integrateId: Id) =>
  request<PackageReply>('PUT', integratedPackage(integrateId), { online: true });

export const getIntegrationOfflineStatus = (integrateId: Id) =>
  request<PackageReply>('GET', integratedPackage(integrateId), { online: true });

export const getIntegrationOfflineAddress = (integrateId: Id, databagVersion: Id) =>
  request<{ data?: string }>('GET', `${integratedPackage(integrateId)}/address?${query({ databagVersion })}`, {
    online: true,
  });
