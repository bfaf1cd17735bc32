import { isOwnServer } from '#/core/hosts';
import { t } from '#/core/i18n';
import { type HttpAnswer, isSuccess, send } from '#/platform/http';
import { isChange, type JsonReply, type RequestOptions, type RequestTask } from './options';
import { RequestError, refusalText } from './RequestError';
import { checkAnswer, checkReceipt } from './receipt';
import { noteServerTime } from './serverClock';
import { whileAnswered } from './silence';
import { textAnswer } from './textAnswer';
import { endTry } from './tries';

/** After a minute of silence nothing will come, and a form must not wait for ever. */
const PATIENCE = 60_000;

/** Queries hold passwords, tokens and names; no log gets to see them. */
export const withoutQuery = (path: string): string => path.split('?')[0] ?? '';

const refused = async (answer: HttpAnswer): Promise<RequestError> => {
  const body = await answer.text();
  return new RequestError(refusalText(body) || t('请求失败 {{status}}', { status: answer.status }), {
    response: answer,
    body,
  });
};

/** The adapter words it: no connection, too slow, cancelled. */
export const noAnswer = (error: Error): RequestError =>
  error instanceof RequestError ? error : new RequestError(t(error.message));

/** A task that the progress listener can stop, tied to the signal that the caller may have given. */
const cancellable = ({ signal }: RequestOptions): { task: RequestTask; signal: AbortSignal } => {
  const controller = new AbortController();
  const cancel = () => controller.abort();
  if (signal?.aborted) cancel();
  signal?.addEventListener('abort', cancel);
  return { task: { cancel }, signal: controller.signal };
};

export const fetchRaw = async (path: string, options: RequestOptions, base: string): Promise<HttpAnswer> => {
  const { task, signal } = cancellable(options);
  const { method = 'GET', headers = {}, body, credentials = 'omit', timeout, progress, uploadProgress } = options;
  const isOwn = isOwnServer(base + path);
  const exchange = (alive: () => void = () => undefined) => {
    const telling = (tell?: typeof progress) => (done: number, total: number) => {
      alive();
      tell?.(done, total, task);
    };
    return send({
      url: base + path,
      method,
      headers,
      body,
      credentials,
      timeout,
      signal,
      onProgress: telling(progress),
      onUploadProgress: uploadProgress && telling(uploadProgress),
    });
  };
  const { idempotencyKey } = options;
  const answer = await (isOwn ? whileAnswered(exchange, task.cancel) : exchange()).catch((error) => {
    endTry(idempotencyKey, false);
    throw noAnswer(error);
  });
  if (isOwn) noteServerTime(answer.headers.date);
  const mayBeGone = endTry(idempotencyKey, answer.status < 500);
  if (isSuccess(answer.status)) return answer;
  const refusal = await refused(answer);
  // Proxies refuse, too, and know nothing of the record.
  if (mayBeGone && answer.status === 404 && refusalText(refusal.body)) return textAnswer(200, '');
  throw refusal;
};

/**
 * Some calls answer a bare text under a JSON type. A page in its place comes from a proxy or a network's login, and is no
 * word of the server.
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
