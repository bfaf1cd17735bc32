/*
 * Builds the requests about organisations, members, roles, rights and newer builds. Most pass
 * through `get` or `list`, which add the tenant's options to the caller's and differ in how they
 * read the reply. Three functions can answer without a request when the client is offline. The
 * check for a newer build goes to a server of its own and turns failures into empty data, whereas
 * the other requests let errors reach the caller.
 */
import type { Id } from '#/core/ids';
import type { ActionRights, Organisation } from '#/core/records';
import { platformName } from '#/platform/client';
import { readList } from '#/transport/ask';
import { isClientOffline, worksOffline } from '#/transport/network/connection';
import { type QueryValues, query } from '#/transport/query';
import { type RequestOptions, requestJSON, requestUrl } from '#/transport/request';
import { forTenant } from '#/transport/tenantHeader';

export interface Member {
  id: Id;
  userId?: Id;
  name?: string;
  loginName?: string;
  phone?: string;
  deptId?: Id;
  deptName?: string;
  /** The account of the member. */
  qrnAccountId?: Id;
}

export interface Role {
  id: Id;
  name: string;
}

/** The distribution service's reply about a newer build. */
interface BuildCheck {
  /**
   * `autoCheckVersion` wraps this reply in another `data`, so callers read `data.data`. The inner
   * one is missing whenever no check took place.
   */
  data?: {
    buildHaveNewVersion?: boolean;
    downloadURL?: string;
    buildName?: string;
    buildVersion?: string;
    buildVersionNo?: string;
    buildUpdateDescription?: string;
  };
}

/** The address of the service that distributes new builds. A build without it never asks. */
const distributionServer = process.env.EXPO_PUBLIC_DISTRIBUTION_URL ?? '';

/**
 * The caller's options are spread last and win over those of the tenant. The merge is shallow: a
 * nested object is replaced as a whole.
 */
const get = <T>(path: string, tenantId?: Id, options: RequestOptions = {}) =>
  requestJSON<T>(path, { ...forTenant(tenantId), ...options });

const quietBasicData: RequestOptions = { silent: true, kind: 'kept' };

/**
 * Types are passed around as one comma-separated text and split just before the request, so this
 * stands for three values.
 */
const DEPARTMENTS = 'GROUP,COMPANY,DEPARTMENT';

/** The organisations that the user may see. The root comes first. */
export const queryByDataScopeWithRoot = (
  keywords = '',
  types = 'PROJECT',
  tenantId: Id = '0',
  options: RequestOptions = {},
) =>
  get<Organisation[]>(
    `/admin/depts/queryByDataScopeWithRoot?${query({ keywords, types: types.split(',') })}`,
    tenantId,
    { kind: 'kept', ...options },
  );

const list = <T>(path: string, values: QueryValues, tenantId?: Id, options?: RequestOptions) =>
  readList<T>(path, values, { ...forTenant(tenantId), ...options });

/**
 * Default values apply only to `undefined`, so the null that callers may pass for keywords or root
 * is turned into an empty text in the body.
 */
export const adminDeptsChildren = (
  keywords?: string | null,
  rootDeptId?: Id | null,
  types = DEPARTMENTS,
  tenantId: Id = '0',
) =>
  list<Organisation>(
    '/admin/depts/children',
    { keywords: keywords ?? '', types: types.split(','), rootDeptId: rootDeptId ?? '' },
    tenantId,
    quietBasicData,
  );

export const getSystemDepts = (rootDeptId: Id = '', keywords = '', types = DEPARTMENTS) =>
  list<Organisation>('/admin/depts', { keywords, types: types.split(','), rootDeptId }, undefined, quietBasicData);

interface DeptFilter {
  rootDeptId?: Id;
  keywords?: string;
  types?: string;
}

/**
 * Empty texts become null here, not '' as in `adminDeptsChildren`, and missing types stay null
 * instead of falling back to `DEPARTMENTS`.
 */
export const getAllDeptsList = ({ rootDeptId, keywords, types }: DeptFilter) =>
  list<Organisation>('/admin/depts/all', {
    rootDeptId: rootDeptId || null,
    keywords: keywords || null,
    types: types ? types.split(',') : null,
  });

export const getMembersList = (deptId: Id) => list<Member>('/admin/depts/memberslist', { deptId });

/**
 * Asks for everything as one page. No further page is requested, so entries beyond 10000 would not
 * be asked for.
 */
const wholeList = { page: 0, size: 10000 };

export const getSystemDeptsMembersList = (deptId: Id) =>
  list<Member>('/admin/depts/memberslist', {
    keywords: '',
    ...wholeList,
    deptId,
    allTreePath: false,
    includeExternal: true,
  });

/**
 * Uses the same address as `getSystemDeptsMembersList` with both flags reversed: the search sets
 * `allTreePath` and leaves external members out.
 */
export const searchSystemDeptsMembersList = (deptId: Id, keywords: string) =>
  list<Member>('/admin/depts/memberslist', {
    keywords,
    ...wholeList,
    deptId,
    allTreePath: true,
    includeExternal: false,
  });

/**
 * `body` must already be JSON text. Pass the same `submitKey` when the same form is sent again,
 * since it becomes the idempotency key.
 */
export const createMember = (deptId: Id, body: string, tenantId: Id = '0', submitKey?: string) =>
  requestJSON<Member>(`/admin/depts/${deptId}/members`, {
    method: 'POST',
    body,
    idempotencyKey: submitKey,
    proof: 'id',
    ...forTenant(tenantId),
  });

export const queryRoleList = (tenantId: Id = '0', type = 'project') =>
  list<Role>('/admin/roles/list', { type }, tenantId);

export const queryUserByLoginName = (loginName: string, tenantId: Id = '0') =>
  list<Member>('/admin/users/loginName', { loginName, active: true }, tenantId);

/**
 * `external` has three states: true and false are sent as a filter, and null drops the query
 * altogether. Leaving the argument out means false, not null.
 */
export const queryUserDepts = (userId: Id, external: boolean | null = false, tenantId: Id = '0') =>
  get<Organisation[]>(
    `/admin/users/${userId}/depts${external === null ? '' : `?${query({ external })}`}`,
    tenantId,
    quietBasicData,
  );

/** The user's rights over one target of a tenant. They are unknown offline, so an empty record is returned. */
export const getAuthTargetRights = async (code: string, tenantId: Id = '0') => {
  // An empty code is answered here too, as it would leave the path without its last part.
  if (!code || isClientOffline()) return { actionRights: [], authTargetCode: code };
  // Encoding keeps the code within one path segment: 'A/B' becomes 'A%2FB'.
  return get<ActionRights>(`/admin/auths/authTargetRights/${encodeURIComponent(code)}`, tenantId, {
    kind: 'kept',
    checkToken: true,
  });
};

export const checkVersion = async () => {
  // Callers must expect null, which means that nothing was asked.
  if (isClientOffline()) return null;
  return get<{ version?: string }>(`/app/sysinfo?${query({ name: 'android' })}`);
};

/** Asks the external distribution service, which must get neither token nor tenant. */
export const autoCheckVersion = async (
  apiKey?: string,
  appKey?: string,
  buildVersion?: number | string,
): Promise<{ data: BuildCheck }> => {
  // Without a configured server, on platforms other than Android and offline, the reply is empty,
  // which the caller reads as no newer build.
  if (!distributionServer || platformName !== 'android' || worksOffline()) return { data: {} };
  try {
    // The body is form-encoded text, as the content type announces, not JSON. Missing keys are
    // sent as empty texts.
    const asked: RequestOptions = {
      method: 'POST',
      headers: { Accept: 'application/json', 'Content-Type': 'application/x-www-form-urlencoded;charset=utf-8' },
      body: query({ _api_key: apiKey ?? '', appKey: appKey ?? '', buildVersion: buildVersion ?? 6500 }),
      timeout: 60_000,
    };
    const answer = await requestUrl('/apiv2/app/check', asked, distributionServer);
    // The inner `await` keeps a reply that is not valid JSON inside this `try`. A missing answer
    // or a JSON null becomes an empty object.
    return { data: (await answer?.json()) ?? {} };
  } catch (error) {
    console.log('autoCheckVersion', String(error));
    return { data: {} };
  }
};
