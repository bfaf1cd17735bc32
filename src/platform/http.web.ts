import { sendByFetch } from './internal/httpFetch';
import type { HttpAnswer, HttpRequest } from './internal/httpTypes';
import { sendByXhr } from './internal/httpXhr';

export { type HttpAnswer, type HttpRequest, isSuccess, NoAnswer, type Progress } from './internal/httpTypes';

/**
 * Sends a request and returns the response, whatever its status. Rejects with `NoAnswer` only if there is none. Only
 * XMLHttpRequest reports upload progress, and only fetch can omit the cookies of its own origin.
 */
export const send = (request: HttpRequest): Promise<HttpAnswer> =>
  request.onUploadProgress && typeof XMLHttpRequest !== 'undefined' ? sendByXhr(request) : sendByFetch(request);
