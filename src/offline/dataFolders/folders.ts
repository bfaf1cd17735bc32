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
 * Distinguishes the data of a tenant from those of others. Empty if this is not necessary. The enterprise level has the
 * same id in every tenant, and several tenants may share a project. The first tenant in which the user works there has
 * the folder without a mark, where older clients also find their data.
 */
export const tenantMark = (projectId: Id = storage.loadProject(), tenant = storage.getTenantId()): string => {
  if (sameId(projectId, storage.enterprise)) return tenant;
  const key = `offlineTenant_${storage.getUserId()}_${projectId}`;
  const first = storage.getItem<string>(key);
  const isPlace = tenant !== '0' && String(projectId) !== '0';
  if (first !== undefined || !isPlace) return first === tenant ? '' : tenant;
  // A user who only looks at a project, or is about to enter it, does not work there yet.
  if (storage.hasChoose() && storage.isCurrentProject(projectId)) storage.setItem(key, tenant);
  return '';
};

/** One folder per server, user and tenant, for work that continues in every project. */
export const tenantFolder = (): string =>
  `${rootPath}/${md5(`${BASE_URL}_${storage.getUserId()}_tenant_${storage.getTenantId()}`)}`;

/** One folder per server, user, tenant and project. By default, that of the current project. */
export const userFolder = (projectId: Id = storage.loadProject(), tenant = storage.getTenantId()): string => {
  const mark = tenantMark(projectId, tenant);
  const place = `${storage.getUserId()}_${projectId}${mark && `_${mark}`}`;
  return `${rootPath}/${md5(`${BASE_URL}_${place}`)}`;
};
