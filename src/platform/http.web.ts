import { sendByFetch } from './internal/httpFetch';
import type { HttpAnswer, HttpRequest } from './internal/httpTypes';
import { sendByXhr } from './internal/httpXhr';

export { type HttpAnswer, type HttpRequest, isSuccess, NoAnswer, type Progress } from './internal/httpTypes';

/**
 * Sends a request and gives the answer, whatever its status. Rejects with `NoAnswer` only when there is none.
 * Only XMLHttpRequest tells how much of a body has gone out, and only fetch can leave out the cookies of its own origin.
 */
export const send = (request: HttpRequest): Promise<HttpAnswer> =>
  request.onUploadProgress && typeof XMLHttpRequest !== 'undefined' ? sendByXhr(request) : sendByFetch(request);
