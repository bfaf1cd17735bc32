import { EditionConfig } from '#/core/edition';
import { type Id, sameId } from '#/core/ids';
import type { MenuItem, ModuleRecord } from '#/core/records';
import { storage } from '#/core/session';
import { query } from '#/transport/query';
import { type RequestOptions, requestJSON } from '#/transport/request';
import { forTenant } from '#/transport/tenantHeader';

/** A model of measuring device that the client can use. */
export interface SupportedDevice {
  id: Id;
  deviceModel?: string;
  /** Also the name under which the device is found, unless its settings say otherwise. */
  deviceModelCode?: string;
  deviceDescription?: string;
  /** How to parse its readings, as JSON text or an object. */
  extData?: string | object | null;
}

/** Detects the values that callers pass when there is no project. */
const isMissing = (instanceId: Id | null | undefined): boolean =>
  !instanceId || ['null', 'undefined', 'NaN'].includes(String(instanceId)) || sameId(instanceId, storage.enterprise);

/** The menu of a portal as a flat list. `instanceId` is the project whose menu is wanted. */
export const getBasisPortalsMenus = (
  tenantId: Id = '0',
  portalType = 'PROJECT',
  instanceId?: Id | null,
  options: RequestOptions = {},
) => {
  const silent = isMissing(instanceId);
  const { headers } = forTenant(tenantId);
  return requestJSON<MenuItem[]>(
    `/app/portals/menus/byPortalType?${query({
      portalType,
      portalPlatform: 'MOBILE',
      instanceId: silent ? null : instanceId,
    })}`,
    {
      headers: EditionConfig.isUnifiedPlatform() ? { ...headers, 'X-Unified-Platform': 'true' } : headers,
      silent,
      kind: 'kept',
      projectId: instanceId ?? undefined,
      ...options,
    },
  );
};

const keptFor = (tenantId: Id, projectId?: Id): RequestOptions => ({
  kind: 'kept',
  projectId,
  ...forTenant(tenantId),
});

/** For long lists of codes, which an address cannot hold. */
export const getBasisModulesByCodes = (codes: string[], tenantId: Id = '0', projectId?: Id) =>
  requestJSON<ModuleRecord[]>('/app/modules/queryByCodes', {
    method: 'POST',
    body: JSON.stringify(codes),
    ...keptFor(tenantId, projectId),
  });

export const getBasisModules = (codes: string[], tenantId: Id = '0', projectId?: Id) =>
  EditionConfig.getBasisModulesUsePost()
    ? getBasisModulesByCodes(codes, tenantId, projectId)
    : requestJSON<ModuleRecord[]>(`/app/modules?${query({ codes })}`, keptFor(tenantId, projectId));

export const getAppModulesInfo = (moduleCode: string) =>
  requestJSON<ModuleRecord>(`/app/modules/${encodeURIComponent(moduleCode)}`);

export const getBasisModuleAuthsTagsModules = (tags: string[]) =>
  requestJSON<ModuleRecord[]>(`/app/moduleAuths/tags/modules?${query({ tags, platform: 'MOBILE' })}`);

/** The address of a web module for an organisation. */
export const getBasisThirdPagesUrl = (
  moduleCode: string,
  nodeId: Id,
  nodeType: string,
  basePath = '/app/thirdAuth/pages',
  projectId?: Id | null,
) =>
  requestJSON<{ url?: string }>(
    `${basePath}/${encodeURIComponent(moduleCode)}?${query({
      platform: 'mobile',
      nodeType,
      nodeId,
      projectId: projectId || null,
    })}`,
    { kind: 'copyFirst', checkToken: true },
  );

export const loadValidDevice = (deviceTypeId?: Id | null, deviceTypeCodes: string[] = []) =>
  requestJSON<SupportedDevice[]>(
    `/app/devices?${query(deviceTypeCodes.length ? { deviceTypeCodes } : { deviceTypeId: deviceTypeId || null })}`,
    { silent: true },
  );

export const getBasisConfig = (tenantId: Id = '0', name = 'Tellan_Mobile_Config') =>
  requestJSON<unknown>(`/basis/sysconfig/configs/${encodeURIComponent(name)}`, {
    silent: true,
    kind: 'kept',
    ...forTenant(tenantId),
  });

export const updateAppByClick = (settings: object) =>
  requestJSON<unknown>('/basis/sysconfig/configs/Tellan_Mobile_Config', {
    method: 'PUT',
    body: JSON.stringify(settings),
  });
