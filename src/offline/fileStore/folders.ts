import { BASE_URL } from '#/core/env';
import { storage } from '#/core/session';
import { platformName } from '#/platform/client';
import { md5 } from '#/platform/crypto';
import { folders } from '#/platform/files';

const deviceBase = platformName === 'android' ? folders.external : folders.library;

/** The folder that the web view of an offline module may read. */
export const cachePath = `${deviceBase}/`;
export const rootPath = `${deviceBase}/quarinLocalStoreData`;

/** One folder per server, user and project; the enterprise level has one per tenant. Named anew at each call. */
export const userFolder = (): string => {
  const place = storage.isEnterprisePortal()
    ? `${storage.loadProject()}_${storage.getTenantId()}`
    : storage.loadProject();
  return `${rootPath}/${md5(`${BASE_URL}_${storage.getUserId()}_${place}`)}`;
};
