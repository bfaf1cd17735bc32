import { t } from '#/core/i18n';
import { type HttpAnswer, NoAnswer } from '#/platform/http';

interface Refusal {
  response?: HttpAnswer;
  /** Body text of the answer, read before the error is thrown, so that messages need no waiting. */
  body?: string;
}

/** A request that got no answer, or one that is no success. */
export class RequestError extends Error {
  name = 'RequestError';
  readonly response?: HttpAnswer;
  readonly body: string;

  constructor(message: string, { response, body = '' }: Refusal = {}) {
    super(message);
    this.response = response;
    this.body = body;
    // Addresses and answers name people with their numbers. Whoever logs an error prints what can be listed.
    for (const name of ['response', 'body']) Object.defineProperty(this, name, { enumerable: false });
  }

  /** The server says that the login is missing or has expired. */
  get needLogin(): boolean {
    return this.response?.status === 401;
  }
}

const textMember = (record: object, name: string): string => {
  const value = (record as Record<string, unknown>)[name];
  return typeof value === 'string' ? value : '';
};

/** A server that has broken down has no words for it, and names its own status in their place. */
const isBreakdown = (record: object): boolean =>
  'status' in record && ['', 'No message available'].includes(textMember(record, 'message'));

/** Said in place of the server's words, which are meant for its own people. */
const ownWords: Record<string, string> = { ACTION_ACCESS_DENIED: '权限不足' };

/** What the server says about a refused request; empty when the body holds nothing for the user. */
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

/** The text to show for any failed request: the server's own words, else the given ones. */
export const serverMessage = (error: unknown, fallback: string): string =>
  (error instanceof RequestError && refusalText(error.body)) || fallback;

/** The server itself says that a record is there no longer. Proxies refuse in the same way, and know nothing of it. */
export const isDeleted = (error: unknown): boolean =>
  error instanceof RequestError
    ? error.response?.status === 404 && !!refusalText(error.body)
    : error instanceof Error && isDeleted(error.cause);

/** No word came from the server: there is no network, or a silent one. Also true of work that failed for that `cause`. */
export const isUnanswered = (error: unknown): boolean => {
  if (error instanceof RequestError) return !error.response && !error.body;
  if (error instanceof NoAnswer) return error.reason !== 'cancelled';
  return error instanceof Error && isUnanswered(error.cause);
};
