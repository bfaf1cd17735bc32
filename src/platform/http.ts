import type { HttpAnswer, HttpRequest } from './internal/httpTypes';
import { sendByXhr } from './internal/httpXhr';

export { type HttpAnswer, type HttpRequest, isSuccess, NoAnswer } from './internal/httpTypes';

/** Android rejects a body without a content type. Browsers add one themselves. */
const withType = (request: HttpRequest): HttpRequest => {
  const { body, headers = {} } = request;
  if (!body || body instanceof FormData || Object.keys(headers).some((name) => /^content-type$/i.test(name)))
    return request;
  const type = typeof body === 'string' ? 'text/plain;charset=UTF-8' : body.type || 'application/octet-stream';
  return { ...request, headers: { ...headers, 'Content-Type': type } };
};

/** Sends a request and returns the response, whatever its status. Rejects with `NoAnswer` only if there is none. */
export const send = (request: HttpRequest): Promise<HttpAnswer> => sendByXhr(withType(request));
