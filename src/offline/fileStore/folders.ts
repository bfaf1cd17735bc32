import { BASE_URL } from '#/core/env';
import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { platformName } from '#/platform/client';
import { md5 } from '#/platform/crypto';
import { folders } from '#/platform/storage/files';

const deviceBase = platformName === 'android' ? folders.external : folders.library;

/** The folder that the web view of an offline module may read. */
export const cachePath = `${deviceBase}/`;
export const rootPath = `${deviceBase}/quarinLocalStoreData`;

/**
 * What tells a tenant's data from that of others; empty where there is nothing to tell. The enterprise level has the same
 * id in every tenant. A project may be shared by several: the first in which the user works there has the folder without a
 * mark, under which clients of every age find their data.
 */
export const tenantMark = (projectId: Id = storage.loadProject(), tenant = storage.getTenantId()): string => {
  if (sameId(projectId, storage.enterprise)) return tenant;
  const key = `offlineTenant_${storage.getUserId()}_${projectId}`;
  const first = storage.getItem<string>(key);
  if (first !== undefined || !storage.hasChoose()) return first === tenant ? '' : tenant;
  // Who only looks at a project does not work there yet.
  if (storage.isCurrentProject(projectId)) storage.setItem(key, tenant);
  return '';
};

/** One folder per server, user and tenant, for what goes on in whichever project the user is. */
export const tenantFolder = (): string =>
  `${rootPath}/${md5(`${BASE_URL}_${storage.getUserId()}_tenant_${storage.getTenantId()}`)}`;

/** One folder per server, user, tenant and project: that of the present one, unless another is named. */
export const userFolder = (projectId: Id = storage.loadProject(), tenant = storage.getTenantId()): string => {
  const mark = tenantMark(projectId, tenant);
  const place = `${storage.getUserId()}_${projectId}${mark && `_${mark}`}`;
  return `${rootPath}/${md5(`${BASE_URL}_${place}`)}`;
};
