import { EditionConfig } from '#/core/edition';
import { BASE_URL } from '#/core/env';
import { isOwnServer, receivesLogin } from '#/core/hosts';
import { getAcceptLanguages, t } from '#/core/i18n';
import { storage } from '#/core/session';
import { type Headers, isChange, type OuterOptions, type RequestOptions } from './options';
import { RequestError } from './RequestError';
import { textAnswer } from './textAnswer';
import { beginTry } from './tries';

const languages = [...new Set(getAcceptLanguages().map((code) => code.split(/[-_]/)[0]))].join(',');

const defaultHeaders: Headers = {
  Accept: 'application/json',
  'Content-Type': 'application/json;charset=utf-8',
  'X-Requested-With': 'XMLHttpRequest',
  'Cache-Control': 'no-cache',
  'x-pelto-language': languages,
};

/** Merges headers regardless of their case. Later ones override earlier ones. */
const mergeHeaders = (...groups: (Headers | undefined)[]): Headers => {
  const merged = new Map<string, [string, string]>();
  for (const group of groups) {
    for (const [name, value] of Object.entries(group ?? {})) merged.set(name.toLowerCase(), [name, value]);
  }
  return Object.fromEntries(merged.values());
};

/** Stands for a login by the server's session cookie. There is no token to send then. */
export const COOKIE_TOKEN = 'cookie_token';

const sessionHeaders = ({ needAuthorization = true, needXToken = true }: OuterOptions, tenant: string): Headers => {
  if (!storage.isLogin()) return {};
  const headers: Headers = {};
  const token = storage.getLoginToken();
  if (token !== COOKIE_TOKEN) {
    if (needAuthorization) headers.Authorization = `Bearer ${token}`;
    if (needXToken) headers['x-token-id'] = token;
  }
  if (tenant && tenant !== '0') {
    headers['X-PELTO-TENANT'] = tenant;
    if (needXToken) headers['x-tenant-id'] = tenant;
  }
  return headers;
};

const startsWithOwnServer = (address = '') => address.toLowerCase().startsWith(BASE_URL.toLowerCase());

/** Some editions are behind gateways that allow only GET and POST. Modifies the given options. */
export const handleRequestMethod = (options: RequestOptions, path: string, base?: string): RequestOptions => {
  if (!startsWithOwnServer(path) && !startsWithOwnServer(base)) return options;
  const rewritten = { PUT: EditionConfig.sendPutAsPost(), DELETE: EditionConfig.sendDeleteAsPost() };
  const method = options.method?.toUpperCase();
  if ((method === 'PUT' || method === 'DELETE') && rewritten[method]) {
    options.method = 'POST';
    options.headers = { ...options.headers, 'X-HTTP-Method-Override': method };
  }
  return options;
};

/** Characters and segments that make browsers or servers read another path than the one written. */
const detour = /[\\#\p{Cc}]|%(?:2f|5c|[01][\da-f]|7f)|\/(?:\.|%2e){1,2}(?:;[^/]*)?(?:\/|$)/iu;

/** Paths contain ids from data. A manipulated id could use the login for another request. */
const checkPath = (address: string): void => {
  const [path = ''] = address.split('?');
  if (isOwnServer(address) && detour.test(path))
    throw new RequestError(t('地址无效'), { response: textAnswer(400, '') });
};

/**
 * Does not modify `given`, so that the request can be repeated after a new login. `tenant` is the one in which the
 * request began.
 */
export const buildRequestOptions = (
  given: OuterOptions,
  path: string,
  base: string,
  tenant = storage.getTenantId(),
): RequestOptions => {
  const address = base + path;
  checkPath(address);
  if (given.keepOptions) return given;
  const options = handleRequestMethod({ ...given }, path, base);
  const isOwn = receivesLogin(address);
  const idempotencyKey =
    options.idempotencyKey ?? (isOwnServer(address) && isChange(given) ? beginTry(given, address) : undefined);
  return {
    credentials: isOwn && storage.getLoginToken() === COOKIE_TOKEN ? 'include' : 'omit',
    ...options,
    idempotencyKey,
    headers: mergeHeaders(
      defaultHeaders,
      isOwn ? sessionHeaders(options, tenant) : undefined,
      idempotencyKey ? { 'Idempotency-Key': idempotencyKey } : undefined,
      options.headers,
    ),
  };
};
