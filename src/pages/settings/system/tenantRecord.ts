import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { presentPlace } from '#/services/tenant/place';
import { getTenantConfig, updateTenantConfig } from '#/services/tenantConfigs';
import { worksOffline } from '#/transport/network/connection';
import { markRepliesStale } from '#/transport/responseCache';

export type TenantRecord = Record<string, unknown>;

const NAME = 'Tellan_Mobile_Custom_Config';

/**
 * Loads the tenant's settings from the server, and applies them to this client. Never returns a stored copy, because
 * saving it would undo the changes of other users.
 */
export const readRecord = async (): Promise<TenantRecord> => {
  // Each project caches its own reply, which may be older than the last change.
  markRepliesStale('/construction-basic/tenantConfig');
  const tenantId = storage.getTenantId();
  const place = presentPlace();
  const { data = {}, failed } = await getTenantConfig<TenantRecord>(NAME, tenantId, { forceFetch: true });
  place.check();
  if (failed) throw new Error(t('加载失败'));
  storage.customConfig = data;
  TenantCustomConfig.saveCustomConfig(tenantId);
  return data;
};

/** Replaces the record that the user has seen with `next`. Refuses if another user has changed it since. */
export const replaceRecord = async (seen: TenantRecord, next: TenantRecord): Promise<void> => {
  // Offline, nothing would be sent, but the page would report success.
  if (worksOffline()) throw new Error(t('当前处于离线模式，功能暂时无法使用'));
  if (JSON.stringify(await readRecord()) !== JSON.stringify(seen)) throw new Error(t('配置已被修改，请重新加载'));
  await updateTenantConfig(next, NAME);
};
