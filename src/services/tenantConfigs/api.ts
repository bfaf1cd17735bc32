import { EditionConfig } from '#/core/edition';
import type { Id } from '#/core/ids';
import { query } from '#/transport/query';
import { type OuterOptions, type RequestOptions, requestJSON } from '#/transport/request';
import { forTenant, TENANT_HEADER } from '#/transport/tenantHeader';
import { updateAppByClick } from '../appModules/api';
import { type AppVersionRecord, standardAppVersionInfo } from './appVersions';

export * from './appVersions';

/** A configuration as the server keeps it: `value` is JSON text. */
export interface ConfigRecord {
  name: string;
  value?: string | null;
}

const CUSTOM_CONFIG = 'Tellan_Mobile_Custom_Config';
const UPDATE_CONFIG = 'Tellan_Mobile_Config';

const address = (name: string) => `/construction-basic/tenantConfig?${query({ name })}`;

/** The settings of app updates belong to the platform, not to the current tenant. */
const platformLevel = { headers: { [TENANT_HEADER]: '0' } };

const readOptions = (): OuterOptions => ({
  needAuthorization: EditionConfig.needAuthorization(true),
  silent: true,
  kind: 'kept',
});

export const getTenantConfig = (name = CUSTOM_CONFIG, tenantId: Id = '0', options: RequestOptions = {}) =>
  requestJSON<ConfigRecord>(address(name || CUSTOM_CONFIG), {
    ...readOptions(),
    ...forTenant(tenantId),
    ...options,
  });

export const updateTenantConfig = (value: unknown, name = CUSTOM_CONFIG) =>
  requestJSON<unknown>('/construction-basic/tenantConfig', {
    method: 'POST',
    body: JSON.stringify({ name: name || CUSTOM_CONFIG, value: JSON.stringify(value) }),
  });

export const getAppUpdateConfig = async (options: RequestOptions = {}) => {
  const ask = (base?: string) =>
    requestJSON<ConfigRecord>(address(UPDATE_CONFIG), { ...readOptions(), ...platformLevel, ...options }, base);
  try {
    return await ask();
  } catch (error) {
    const { server } = EditionConfig.getAppUpdateConfig();
    if (!server) throw error;
    return ask(server);
  }
};

/** Older clients read the same settings from the system configuration, so they are written there too. */
export const setAppUpdateConfig = (settings: AppVersionRecord = standardAppVersionInfo) => {
  updateAppByClick(settings).then(
    () => console.log('updateAppByClick success'),
    (error: unknown) => console.log('updateAppByClick', String(error)),
  );
  return requestJSON<unknown>('/construction-basic/tenantConfig', {
    method: 'POST',
    body: JSON.stringify({ name: UPDATE_CONFIG, value: JSON.stringify(settings) }),
    ...platformLevel,
  });
};

export const deleteAppUpdateConfig = () =>
  requestJSON<unknown>(address(UPDATE_CONFIG), { method: 'DELETE', ...platformLevel });
