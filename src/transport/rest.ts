import { encodeText, type QueryValues, queryPairs } from './query';
import { type RequestOptions, requestJSON } from './request';

export const covertParams = queryPairs;

export const combinUrl = (path: string, pairs: readonly string[]): string =>
  pairs.length ? `${path}${path.includes('?') ? '&' : '?'}${pairs.join('&')}` : path;

/**
 * Fills "{name}" placeholders. An empty value gives an empty text; a placeholder without a value stays. One at the very
 * beginning is the base path of a service, so its slashes are kept.
 */
export const covertUrlParams = (path: string, values: QueryValues): string =>
  path.replace(/\{([^{}]+)\}/g, (placeholder, name: string, offset: number) => {
    if (!Object.hasOwn(values, name)) return placeholder;
    const value = values[name] || '';
    return offset === 0 ? String(value) : encodeText(value);
  });

export const covertBody = (body: unknown): string => (typeof body === 'string' ? body : JSON.stringify(body));

const address = (path: string, values: QueryValues) => combinUrl(path, covertParams(values));

export const getData = <T = unknown>(path: string, values: QueryValues = {}, options: RequestOptions = {}) =>
  requestJSON<T>(address(path, values), options);

export const deleteData = <T = unknown>(path: string, values: QueryValues = {}, options: RequestOptions = {}) =>
  requestJSON<T>(address(path, values), { method: 'DELETE', ...options });

type Method = RequestOptions['method'];

const sendBody =
  (method: Method) =>
  <T = unknown>(path: string, body: unknown = {}, values: QueryValues = {}, options: RequestOptions = {}) =>
    requestJSON<T>(address(path, values), { method, body: covertBody(body), ...options });

export const postData = sendBody('POST');
export const putData = sendBody('PUT');
export const patchData = sendBody('PATCH');
