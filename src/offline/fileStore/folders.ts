import { BASE_URL } from '#/core/env';
import { storage } from '#/core/session';
import { platformName } from '#/platform/client';
import { md5 } from '#/platform/crypto';
import { folders } from '#/platform/storage/files';

const deviceBase = platformName === 'android' ? folders.external : folders.library;

/** The folder that the web view of an offline module may read. */
export const cachePath = `${deviceBase}/`;
export const rootPath = `${deviceBase}/quarinLocalStoreData`;

/**
 * What tells the present tenant's data from that of others; empty where there is nothing to tell. The enterprise level
 * has the same id in every tenant. A project may be shared by several: the first in which the user works there has the
 * folder without a mark, under which clients of every age find their data.
 */
export const tenantMark = (): string => {
  const tenant = storage.getTenantId();
  if (storage.isEnterprisePortal()) return tenant;
  const key = `offlineTenant_${storage.getUserId()}_${storage.loadProject()}`;
  if (storage.getItem(key) === undefined && storage.hasChoose()) storage.setItem(key, tenant);
  return storage.getItem(key) === tenant ? '' : tenant;
};

/** One folder per server, user and tenant, for what goes on in whichever project the user is. */
export const tenantFolder = (): string =>
  `${rootPath}/${md5(`${BASE_URL}_${storage.getUserId()}_tenant_${storage.getTenantId()}`)}`;

/** One folder per server, user, tenant and project. Named anew at each call. */
export const userFolder = (): string => {
  const mark = tenantMark();
  const place = `${storage.getUserId()}_${storage.loadProject()}${mark && `_${mark}`}`;
  return `${rootPath}/${md5(`${BASE_URL}_${place}`)}`;
};
