import type { Id } from '#/core/ids';
import { query } from '#/transport/query';
import { type JsonReply, requestJSON } from '#/transport/request';
import { forTenant } from '#/transport/tenantHeader';

/** An entry of a master-data dictionary. */
export interface DictEntry {
  id: Id;
  code?: string;
  name?: string;
  extData?: Record<string, unknown>;
}

interface BasicDataRecord {
  props: { name: string };
}

const BASE = '/basis/masterData/basicData';

const ask = (path: string, entityType: string, body: object, tenantId: Id) =>
  requestJSON<DictEntry[]>(`${BASE}/${path}?${query({ entityType })}`, {
    method: 'POST',
    body: JSON.stringify(body),
    silent: true,
    kind: 'copyFirst',
    ...forTenant(tenantId),
  });

export const dictQuery = (entityType: string, filter: object = {}, tenantId: Id = '0') =>
  ask('query', entityType, filter, tenantId);

export const dictQueryFlatJson = (entityType: string, filter: object = {}, tenantId: Id = '0') =>
  ask('flatJson/list', entityType, filter, tenantId);

/** Always asks the server, without a copy on the device. */
export const dictQueryNow = (entityType: string) =>
  requestJSON<DictEntry[]>(`${BASE}/flatJson/query?${query({ entityType })}`, {
    method: 'POST',
    body: '{}',
    silent: true,
  });

/** A record without an id has no name yet. */
export const getBasisMasterDataBasicData = async (
  entityType: string,
  id?: Id | null,
  tenantId: Id = '0',
): Promise<JsonReply<BasicDataRecord> | undefined> =>
  id
    ? requestJSON<BasicDataRecord>(`${BASE}/${id}?${query({ entityType })}`, {
        silent: true,
        kind: 'kept',
        ...forTenant(tenantId),
      })
    : { data: { props: { name: '' } } };

export const dictAdd = (entityType: string, record: object) =>
  requestJSON<DictEntry>(`${BASE}?${query({ entityType })}`, { method: 'POST', body: JSON.stringify(record) });
