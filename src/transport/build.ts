import { EditionConfig } from '#/core/edition';
import { BASE_URL } from '#/core/env';
import { isOwnServer, takesLogin } from '#/core/hosts';
import { getAcceptLanguages, t } from '#/core/i18n';
import { storage } from '#/core/session';
import { type CacheCallback, type Headers, isChange, type RequestOptions } from './options';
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

/** Later headers win; names count whatever their case. */
const mergeHeaders = (...groups: (Headers | undefined)[]): Headers => {
  const merged = new Map<string, [string, string]>();
  for (const group of groups) {
    for (const [name, value] of Object.entries(group ?? {})) merged.set(name.toLowerCase(), [name, value]);
  }
  return Object.fromEntries(merged.values());
};

/** Marks a login by the server's session cookie; there is no token to send then. */
const COOKIE_TOKEN = 'cookie_token';

const sessionHeaders = ({ needAuthorization = true, needXToken = true }: RequestOptions): Headers => {
  if (!storage.isLogin()) return {};
  const headers: Headers = {};
  const token = storage.getLoginToken();
  if (token !== COOKIE_TOKEN) {
    if (needAuthorization) headers.Authorization = `Bearer ${token}`;
    if (needXToken) headers['x-token-id'] = token;
  }
  const tenant = storage.loadLastTenant();
  if (tenant && tenant !== '0') {
    headers['X-PELTO-TENANT'] = tenant;
    if (needXToken) headers['x-tenant-id'] = tenant;
  }
  return headers;
};

const startsWithOwnServer = (address = '') => address.toLowerCase().startsWith(BASE_URL.toLowerCase());

/** Some editions stand behind gateways that let only GET and POST pass. Changes the record that it is given. */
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

/** Signs and segments that browsers and servers read as another path than the one that was written. */
const detour = /[\\#\p{Cc}]|%(?:2f|5c|[01][\da-f]|7f)|\/(?:\.|%2e){1,2}(?:;[^/]*)?(?:\/|$)/iu;

/** Ids stand in paths, whoever wrote them. One that leads elsewhere would use the login for something else. */
const checkPath = (address: string): void => {
  const [path = ''] = address.split('?');
  if (isOwnServer(address) && detour.test(path))
    throw new RequestError(t('地址无效'), { response: textAnswer(400, '') });
};

/** The caller's record stays as it is, so that it can be sent again after another login. */
export const buildRequestOptions = (
  given: RequestOptions,
  path: string,
  base: string,
  cacheCallback: CacheCallback,
): RequestOptions => {
  const address = base + path;
  checkPath(address);
  if (given.keepOptions) return given;
  const options = handleRequestMethod({ ...given }, path, base);
  const isOwn = takesLogin(address);
  const idempotencyKey =
    options.idempotencyKey ?? (isOwnServer(address) && isChange(given) ? beginTry(given, address) : undefined);
  return {
    cacheCallback,
    credentials: isOwn && storage.getLoginToken() === COOKIE_TOKEN ? 'include' : 'omit',
    ...options,
    idempotencyKey,
    headers: mergeHeaders(
      defaultHeaders,
      isOwn ? sessionHeaders(options) : undefined,
      idempotencyKey ? { 'Idempotency-Key': idempotencyKey } : undefined,
      options.headers,
    ),
  };
};
