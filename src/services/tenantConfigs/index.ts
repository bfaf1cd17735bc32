import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { md5 } from '#/platform/crypto';
import { isClientOffline } from '#/transport/network/connection';
import type { JsonReply, RequestOptions } from '#/transport/request';
import * as api from './api';
import type { AppVersionRecord } from './appVersions';

export * from './api';

/** Without `data`, nothing is configured, unless the configuration could not be read. */
interface ConfigReply<T> {
  data?: T;
  /** The last known configuration stays valid and must not be overwritten. */
  failed?: true;
}

const read = async <T>(ask: () => Promise<JsonReply<api.ConfigRecord> | undefined>): Promise<ConfigReply<T>> => {
  try {
    const reply = await ask();
    if (!reply) return { failed: true };
    const value = reply.data?.value;
    return value ? { data: JSON.parse(value) ?? {} } : {};
  } catch (error) {
    logError('获取租户配置失败', error);
    return { failed: true };
  }
};

export const getTenantConfig = <T extends object>(name?: string, tenantId?: Id, options?: RequestOptions) =>
  read<T>(() => api.getTenantConfig(name, tenantId, options));

export const getAppUpdateConfig = (options?: RequestOptions) =>
  read<AppVersionRecord>(() => api.getAppUpdateConfig(options));

/** Sends nothing while offline. The caller reads the configuration again to get the valid one. */
export const updateTenantConfig = async (value: unknown, name?: string) =>
  !isClientOffline() ? api.updateTenantConfig(value, name) : {};

/** Whether the password that was typed in a configuration editor has the expected digest. */
export const checkPermissionMD5 = (expected: string, typed: string): boolean => expected.toLowerCase() === md5(typed);
