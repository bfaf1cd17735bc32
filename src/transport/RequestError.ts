import { t } from '#/core/i18n';
import { UserError } from '#/core/UserError';
import { type HttpAnswer, NoAnswer } from '#/platform/http';

interface Refusal {
  response?: HttpAnswer;
  /** Text of the response's body, read before the error is thrown, so that messages are available synchronously. */
  body?: string;
}

/** A request without a response, or with an unsuccessful one. */
export class RequestError extends Error {
  name = 'RequestError';
  readonly response?: HttpAnswer;
  readonly body: string;

  constructor(message: string, { response, body = '' }: Refusal = {}) {
    super(message);
    this.response = response;
    this.body = body;
    // Responses may contain personal data. Loggers print only enumerable properties, so hide these.
    for (const name of ['response', 'body']) Object.defineProperty(this, name, { enumerable: false });
  }

  /** The login is missing or has expired. */
  get needLogin(): boolean {
    return this.response?.status === 401;
  }
}

const textMember = (record: object, name: string): string => {
  const value = (record as Record<string, unknown>)[name];
  return typeof value === 'string' ? value : '';
};

/** A server that has crashed sends its status without a message for the user. */
const isBreakdown = (record: object): boolean =>
  'status' in record && ['', 'No message available'].includes(textMember(record, 'message'));

/** Replacements for messages of the server that are not meant for users, by error code. */
const ownWords: Record<string, string> = { ACTION_ACCESS_DENIED: '权限不足' };

/** Returns the server's message for a refused request, or an empty text if there is none for the user. */
export const refusalText = (body: string): string => {
  try {
    const value: unknown = JSON.parse(body);
    if (!value || typeof value !== 'object' || isBreakdown(value)) return '';
    const own = ownWords[textMember(value, 'code')];
    return (own && t(own)) || textMember(value, 'message') || textMember(value, 'error');
  } catch {
    return '';
  }
};

/** Returns the text to show for a failed request: the server's message, or else the given one. */
export const serverMessage = (error: unknown, fallback: string): string =>
  (error instanceof RequestError && refusalText(error.body)) || fallback;

/** Whether the server itself reports that a record no longer exists. A 404 from a proxy does not prove that. */
export const isDeleted = (error: unknown): boolean =>
  error instanceof RequestError
    ? error.response?.status === 404 && !!refusalText(error.body)
    : error instanceof Error && isDeleted(error.cause);

/** Whether there was no response: no network, or a timeout. Also true for an error with such a `cause`. */
export const isUnanswered = (error: unknown): boolean => {
  if (error instanceof RequestError) return !error.response && !error.body;
  if (error instanceof NoAnswer) return error.reason !== 'cancelled';
  return error instanceof Error && isUnanswered(error.cause);
};

/** Errors of a broken server, or of a proxy in front of it, contain no message for the user. */
const hasBrokenDown = (error: unknown): boolean =>
  error instanceof RequestError
    ? (error.response?.status ?? 0) >= 500 && !serverMessage(error, '')
    : error instanceof Error && hasBrokenDown(error.cause);

/** The user has logged out, or another one has logged in, since the work began. */
export class LoginChanged extends UserError {
  name = 'LoginChanged';
  constructor() {
    super(t('用户或租户已切换'));
  }
}

const hasLoginChanged = (error: unknown): boolean =>
  error instanceof LoginChanged || (error instanceof Error && hasLoginChanged(error.cause));

/** Whether the server has neither done nor refused what was asked, so that the same request can be sent again. */
export const isUndecided = (error: unknown): boolean =>
  isUnanswered(error) || hasBrokenDown(error) || hasLoginChanged(error);
