import type { HttpAnswer, HttpRequest } from './internal/httpTypes';
import { sendByXhr } from './internal/httpXhr';

export { type HttpAnswer, type HttpRequest, isSuccess, NoAnswer, type Progress } from './internal/httpTypes';

/** Sends a request and gives the answer, whatever its status. Rejects with `NoAnswer` only when there is none. */
export const send = (request: HttpRequest): Promise<HttpAnswer> => sendByXhr(request);
