/*
 * Sends a request by XMLHttpRequest and settles one promise, with the response or with `NoAnswer`.
 * `limitsOf` watches for silence and cancellation, and each way to finish ends it, so no timer or
 * abort listener outlives the request.
 */
import { platformName } from '../client';
import { answerOf, limitsOf } from './httpBody';
import { type HttpAnswer, type HttpRequest, NoAnswer } from './httpTypes';

/**
 * Splits at the first colon only, so values may contain colons: "X-Kind: echo" becomes `x-kind`
 * with "echo". If a name is repeated, the last line wins.
 */
const headersOf = (text: string | null): Record<string, string> => {
  const headers: Record<string, string> = {};
  for (const line of (text ?? '').split('\r\n')) {
    const colon = line.indexOf(':');
    if (colon > 0) headers[line.slice(0, colon).trim().toLowerCase()] = line.slice(colon + 1).trim();
  }
  return headers;
};

export const sendByXhr = (request: HttpRequest): Promise<HttpAnswer> =>
  new Promise((resolve, reject) => {
    // A signal that is already aborted does not fire again, so the listener in `limitsOf` would
    // never hear of it.
    if (request.signal?.aborted) {
      reject(new NoAnswer('cancelled'));
      return;
    }
    const xhr = new XMLHttpRequest();
    const limits = limitsOf(request, (reason) => {
      limits.end();
      // An error event raised by `abort` would otherwise reject first, with "network" in place of
      // the real reason.
      xhr.onerror = null;
      xhr.abort();
      reject(reason);
    });
    xhr.open(request.method ?? 'GET', request.url);
    xhr.responseType = 'blob';
    xhr.withCredentials = request.credentials === 'include';
    // Without it, an iPhone gives up after a minute of silence. On other devices it would limit the whole transfer.
    if (platformName === 'ios' && request.timeout) xhr.timeout = request.timeout;
    for (const [name, value] of Object.entries(request.headers ?? {})) xhr.setRequestHeader(name, value);
    if (request.onUploadProgress) {
      xhr.upload.onprogress = (event) => {
        limits.alive();
        request.onUploadProgress?.(event.loaded, event.lengthComputable ? event.total : 0);
      };
    }
    xhr.onprogress = (event) => {
      limits.alive();
      request.onProgress?.(event.loaded, event.lengthComputable ? event.total : 0);
    };
    xhr.onload = () => {
      limits.end();
      const { status, responseURL } = xhr;
      const headers = headersOf(xhr.getAllResponseHeaders());
      // Error statuses arrive here too and resolve. A missing body becomes null, which `answerOf`
      // reads as empty text.
      resolve(answerOf({ status, headers, url: responseURL || request.url }, xhr.response || null));
    };
    const failWith = (reason: NoAnswer['reason']) => () => {
      limits.end();
      reject(new NoAnswer(reason));
    };
    xhr.onerror = failWith('network');
    xhr.ontimeout = failWith('timeout');
    xhr.send(request.body ?? null);
  });
