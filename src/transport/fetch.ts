import { isOwnServer } from '#/core/hosts';
import { t } from '#/core/i18n';
import { type HttpAnswer, isSuccess, send } from '#/platform/http';
import { failOnDeadLine } from './deadLine';
import {
  isChange,
  isRead,
  type JsonReply,
  methodOf,
  type OuterOptions,
  type RequestOptions,
  type RequestTask,
} from './options';
import { RequestError, refusalText } from './RequestError';
import { checkAnswer, checkReceipt } from './receipt';
import { noteServerTime } from './serverClock';
import { textAnswer } from './textAnswer';
import { endTry } from './tries';

/** Milliseconds without progress after which a request fails, so that no form waits forever. */
const PATIENCE = 60_000;

/** For logs, because queries contain passwords, tokens and names. */
export const withoutQuery = (path: string): string => path.split('?')[0] ?? '';

const refused = async (answer: HttpAnswer): Promise<RequestError> => {
  const body = await answer.text();
  return new RequestError(refusalText(body) || t('请求失败 {{status}}', { status: answer.status }), {
    response: answer,
    body,
  });
};

/** The message of the adapter's error describes the reason: no connection, timeout or cancelled. */
export const noAnswer = (error: Error): RequestError =>
  error instanceof RequestError ? error : new RequestError(t(error.message));

/** A task by which the progress listener can stop the request, combined with the caller's signal. */
const cancellable = ({ signal }: RequestOptions): { task: RequestTask; signal: AbortSignal } => {
  const controller = new AbortController();
  const cancel = () => controller.abort();
  if (signal?.aborted) cancel();
  signal?.addEventListener('abort', cancel);
  return { task: { cancel }, signal: controller.signal };
};

export const fetchRaw = async (path: string, options: OuterOptions, base: string): Promise<HttpAnswer> => {
  const { task, signal } = cancellable(options);
  const { headers = {}, body, credentials = 'omit', timeout, progress, uploadProgress } = options;
  const isOwn = isOwnServer(base + path);
  const exchange = (alive: () => void = () => undefined) => {
    const reportingTo = (report?: typeof progress) => (done: number, total: number) => {
      alive();
      report?.(done, total, task);
    };
    return send({
      url: base + path,
      method: methodOf(options),
      headers,
      // Browsers and iPhones refuse to read with a body. Some web modules always add one.
      body: isRead(options) ? undefined : body,
      credentials,
      timeout,
      signal,
      onProgress: reportingTo(progress),
      onUploadProgress: uploadProgress && reportingTo(uploadProgress),
    });
  };
  const { idempotencyKey } = options;
  const answer = await (isOwn ? failOnDeadLine(exchange, task.cancel) : exchange()).catch((error) => {
    endTry(idempotencyKey, false);
    throw noAnswer(error);
  });
  if (isOwn) noteServerTime(answer.headers.date);
  const mayBeGone = endTry(idempotencyKey, answer.status < 500);
  if (isSuccess(answer.status)) return answer;
  const refusal = await refused(answer);
  // An earlier try may have deleted the record, so "not found" is a success. A 404 of a proxy has no such message.
  if (mayBeGone && answer.status === 404 && refusalText(refusal.body)) return textAnswer(200, '');
  throw refusal;
};

/**
 * Some services send plain text with a JSON type. An HTML page comes from a proxy or the login of a public Wi-Fi, not
 * from the server.
 */
const decode = (text: string): unknown => {
  if (!text) return undefined;
  try {
    return JSON.parse(text);
  } catch {
    if (text.trimStart().startsWith('<')) throw new RequestError(t('服务器返回的数据无法读取'));
    return text;
  }
};

export const fetchJSON = async (path: string, options: RequestOptions, base: string): Promise<JsonReply<unknown>> => {
  const answer = await fetchRaw(path, { ...options, timeout: options.timeout ?? PATIENCE }, base);
  const text = await answer.text();
  const isJudged = options.proof || isChange(options);
  if (!options.asSent && isJudged) checkReceipt(text, options.proof);
  const data = decode(text);
  if (!options.asSent && !isJudged) checkAnswer(data, text);
  return { data };
};
